/*
 * Turns the JSON file that the environment names into a map of service keys by edition. No
 * variable, no parsed result or a caught error all end in an empty map.
 */
#include "core/settings/EditionServices.h"

#include <cstdlib>

#include "core/json/JsonSerialize.h"
#include "core/log/Logger.h"
#include "core/tools/FileUtil.h"

namespace game {

EditionServices::ByEdition EditionServices::Load() {
    const char* path = std::getenv("GAME_SERVICES");
    return path ? ReadFile(path) : ByEdition();
}

EditionServices::ByEdition EditionServices::ReadFile(const std::filesystem::path& path) {
    try {
        const auto services = JsonSerialize::parseJson<ByEdition>(FileUtil::readText(path));
        return services ? *services : ByEdition();
    } catch (const JsonException& e) {
        // Logs the message without the offending value, since the file holds keys and secrets.
        Logger::Error(path.string() + ": " + e.withoutValue());
    } catch (const Exception& e) {
        Logger::Error(e.what());
    }
    return {};
}

} // namespace game
