/*
 * Appends tab-separated lines, each beginning with the local time, to a text file. A received
 * message writes its own fields into a dictionary through sync, and these go out as one JSON
 * object.
 */
#include "client/net/PacketLog.h"

#include <algorithm>
#include <fstream>

#include "core/generic/Type.h"
#include "core/json/JsonWriter.h"
#include "core/time/DateTimeOffset.h"
#include "core/time/TimeUtil.h"
#include "engine/device/Folders.h"
#include "sync/DictionarySynchronizer.h"
#include "sync/packets/SerializerHelper.h"

namespace game {

namespace {

// Matched whole and by case against a field's name, so a field to be left out has to stand here
// exactly as its message names it.
constexpr std::string_view secrets[] = {"authKey", "otp", "password"};

void write(const std::string& line) {
    // The stream is a temporary: the file is opened, appended to and closed again for each line.
    std::ofstream(Folders::working / "packetlogs.txt", std::ios::app)
        << TimeUtil::Now().toLocal().text("yyyy-MM-dd HH:mm:ss") << line << "\n";
}

} // namespace

void logWaitingPacket(std::span<const uint8_t> begin, int32_t length) {
    // With fewer than four bytes the type cannot be read yet, and 0 is logged for it.
    const int32_t type = begin.size() < 4 ? 0 : SerializerHelper::getPtIdx(begin, 0);
    write("\twaiting\t" + toText(type) + "\t" + toText(length) + "\t" + std::to_string(begin.size()));
}

void logReceivedPacket(ISyncObjectNullable& message) {
    Dictionary<std::string, Text> fields;
    DictionarySynchronizer observer(fields, false);
    message.sync(observer);
    JsonWriter json;
    json.openObject();
    for (const auto& [key, value] : fields) {
        if (std::ranges::find(secrets, key) != std::end(secrets)) continue;
        json.key(key);
        json.write(std::string_view(value));
    }
    json.closeObject();
    write("\trecv\t" + Type::named(typeid(message)).fullName + "\t" + json.text());
}

} // namespace game
