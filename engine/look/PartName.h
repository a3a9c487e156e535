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
// Gives the same in the player's language, if there is somebody who knows it.
inline std::function<std::string(const std::string& caption)> translate;

// What names and templates say, in the player's language: as it is where nobody has another text for it. The
// client looks it up among the game's texts.
std::string translated(std::string english);
inline std::string (*textOf)(const std::string& english) = nullptr; // empty for none

} // namespace PartName

} // namespace game
