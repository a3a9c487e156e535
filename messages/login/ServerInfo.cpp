/*
 * Syncs the settings as a count followed by that many pairs of key and value, with one method for
 * both directions.
 */
#include "messages/login/ServerInfo.h"

namespace game::NetMsg {

void ServerInfo::doSync(ISynchronizer& s) {
    auto count = static_cast<int32_t>(values.size());
    s.sync("count", count);
    if (!s.reading()) {
        for (const auto& [key, val] : values) {
            // The entries are const in this loop, so sync gets copies.
            Text keyText = key, valText = val;
            s.sync("key", keyText);
            s.sync("val", valText);
        }
        return;
    }
    if (count < 0 || count > 30000) throw FormatException("Invalid Count"); // as every list
    for (; count > 0; --count) {
        Text key, val;
        s.sync("key", key);
        s.sync("val", val);
        // The old values are not cleared first, so a key that is already there makes Add throw and
        // ends the read halfway.
        Add(key, val);
    }
}

} // namespace game::NetMsg
