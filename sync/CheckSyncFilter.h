#pragma once

#include "core/text/Format.h"
#include "core/values/RaceType.h"
#include "sync/FieldObserver.h"

namespace game {

// Tests fields against conditions that stand under their keys, and remembers whether one has failed. A
// condition is the text of the value ("5", "Warrior"), or "c:" and the parts that it must contain
// ("c:sword;fire"). Letter case makes no difference.
//
// The sync of a record offers its plain fields and races. Whatever has no condition passes.
class CheckSyncFilter final : public FieldObserver<CheckSyncFilter> {
public:
    // The conditions stay the caller's. An absent one is none.
    explicit CheckSyncFilter(const Dictionary<std::string, Text>& filters) : filters_(filters) {}

    // Whether a condition has failed since the last Clear.
    bool Filtered() const { return filtered_; }
    void Clear() { filtered_ = false; }

    // Tests one value, anything that format() takes, and gives it back.
    template <class T>
    const T& DoFilter(std::string_view name, const T& value) {
        const Text* condition = filtered_ ? nullptr : filters_.find(name);
        if (condition && condition->present()) filtered_ = !matches(*condition, toText(value));
        return value;
    }

    template <class T>
    void transfer(const char* key, const T& value) {
        if constexpr (PlainField<T> || std::same_as<T, RaceType>) DoFilter(key, value);
    }

private:
    static bool matches(std::string_view condition, std::string_view text);

    const Dictionary<std::string, Text>& filters_;
    bool filtered_ = false;
};

} // namespace game
