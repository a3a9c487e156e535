/*
 * Runs a whole text through the operations of one type and makes failures uniform: errors of other
 * kinds leave as JsonException with a place. The two log functions differ in what they reveal of
 * the text.
 */
#include "core/json/JsonSerialize.h"

#include "core/log/Logger.h"
#include "core/text/Format.h"

namespace game::JsonSerialize::internal {

void read(std::string_view json, const JsonOperations& operations, void* target) {
    JsonReader reader(json);
    try {
        operations.read(reader, target);
        reader.finish();
    } catch (const JsonException&) {
        throw;
    } catch (const Exception& e) {
        // The message may quote the text, so it goes in as the value, which withoutValue() hides.
        reader.fail("{0}", e.what());
    }
}

void logFailure(std::string_view json, std::string_view source, const JsonException& e) {
    Logger::Info(json);
    Logger::Info(source.empty() ? e.what() : std::string(source) + ": " + e.what());
    Logger::Info(e.stackTrace());
}

void logReplyFailure(std::string_view json, std::string_view address, const JsonException& e) {
    // Without a "?" find() gives npos and the whole address stays.
    const std::string_view withoutQuery = address.substr(0, address.find('?'));
    Logger::Info(
        format("Unreadable reply from {0}, {1} bytes: {2}", withoutQuery, json.size(), e.withoutValue()));
}

} // namespace game::JsonSerialize::internal
