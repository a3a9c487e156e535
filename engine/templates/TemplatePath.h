#pragma once

#include <string>
#include <string_view>

namespace game {

// By which path a file below "templates" is found. Windows and widgets lie in a folder for each subject,
// which no path names: Ui/Windows/store/StoreWindow.txt is Ui/Windows/StoreWindow.txt.
std::string templatePath(std::string_view file);

} // namespace game
