/*
 * Opens the file at the first write; a write after CloseLog opens it again and empties it.
 */
#include "client/app/log/ResourceSaver.h"

#include "engine/device/Folders.h"

namespace game::Debugger {

void ResourceSaver::SetupLogFile() {
    if (!file_.is_open()) file_.open(Folders::data / LOG_FILE_NAME);
}

void ResourceSaver::WriteLog(std::string_view message) {
    SetupLogFile();
    file_ << message << std::endl;
}

} // namespace game::Debugger
