#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace game {

// What the name of a part says: "Btn_ReceiveAll" is a button to receive all.
namespace PartName {

// In small letters: "btn", "receive", "all".
std::vector<std::string> words(std::string_view name);
// What players read on it: "Receive all"; nothing when it only says what the part is, as "grid" does.
std::string caption(std::string_view name);

} // namespace PartName

} // namespace game
