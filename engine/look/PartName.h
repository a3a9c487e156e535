#pragma once

#include <functional>
#include <string>
#include <vector>

namespace game {

// What the name of a part says: "Btn_ReceiveAll" is a button to receive all.
namespace PartName {

// In small letters: "btn", "receive", "all".
const std::vector<std::string>& words(const std::string& name);
// What players read on it: "Receive all"; nothing when it only says what the part is, as "grid" does.
std::string caption(const std::string& name);
// What names and templates say, in the player's language, if there is somebody who knows it.
std::string translated(const std::string& caption);
inline std::function<std::string(const std::string& caption)> translate;

} // namespace PartName

} // namespace game
