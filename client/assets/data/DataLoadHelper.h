#pragma once

#include <filesystem>
#include <string>
#include <typeindex>

// Loads the data tables from their source files, for developers; players have the binary pack (DataModule).
// What was loaded once is kept in a binary file for each table, which serves as long as the sources are the
// same. An edition may have tables of its own: `overrideDir` names its folder.
namespace game::DataLoadHelper {

// Holds a folder with the binary files of each edition, and beside it a text with the hashes of their
// sources.
std::filesystem::path baseDir();
// The folder name of the running edition.
std::string currentEdition();

// Call it before tables are loaded, from whatever files.
void init(const std::string& overrideDir);

// Puts all tables into the registry and declares them complete. One that cannot be loaded is logged and is
// there without rows. `forcedRebuild` reads every table from its sources.
void load(bool forcedRebuild = false, const std::string& overrideDir = currentEdition());
// Does that unless tables were declared complete before.
void ensureLoaded();
// Loads only the table of that type.
void typeSelectLoad(std::type_index tableType, bool forcedRebuild = false,
                    const std::string& overrideDir = currentEdition());
// Loads only the tables that come before all others (Data::preLoaders).
void LoadPreLoaders(bool forcedRebuild = false);

} // namespace game::DataLoadHelper
