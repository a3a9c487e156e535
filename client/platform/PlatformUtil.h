#pragma once

#include <string>

namespace game::PlatformUtil {

// Names this device in requests and reports; the file "deviceid.txt" in the working folder can give another
// name.
const std::string& deviceId();

} // namespace game::PlatformUtil
