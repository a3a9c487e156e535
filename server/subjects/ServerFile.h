#pragma once

#include <exception>
#include <string>
#include <string_view>
#include <utility>

#include "core/json/JsonMembers.h"
#include "core/json/JsonSerialize.h"
#include "core/json/UnknownKeys.h"
#include "core/text/Utf8.h"

namespace game {

// Those files in sampledata/cab_table/ that only servers read: what a game has besides its tables.
class ServerFiles {
public:
    // Reads all that servers need for their start, which logs what is wrong with them. For tables that are
    // all loaded.
    static void nameFaults();

protected:
    using Check = void (*)();

    static void announce(Check check);
    static std::string textOf(std::string_view name); // empty when it is missing
    static void tell(std::string_view name, std::string_view faults);
};

// One of them, an object in JSON. The subject's own source file says it, and no list names it:
//
//     struct Coupons {
//         std::vector<Coupon> coupons;
//         JSON_MEMBERS(coupons)
//
//         static constexpr const char* file = "Coupons.json";
//         static Coupons full();      // with an element in each list, so that all names are known
//         std::string faults() const; // what it names and nobody has, each behind a blank: " no reward Box"
//         // Only if operators write it while the server runs: no fault in it keeps that from its next start.
//         static constexpr bool isWrittenMeanwhile = true;
//     };
//     const ServerFile<Coupons> coupons;
//
//     coupons.read().coupons
template <class T>
class ServerFile : ServerFiles {
public:
    ServerFile() {
        if constexpr (!requires { T::isWrittenMeanwhile; }) announce([] { load(); });
    }
    // Reads the file as it is now, or gives a new object when it is missing or cannot be read. What is wrong
    // is logged.
    T read() const { return load(); }
    // Reads it, only to log that, if it holds another text than `known`, which it becomes.
    void readChanged(std::string& known) const {
        std::string text;
        try {
            text = textOf(T::file);
        } catch (const std::exception& e) { // which the next reading throws once more
            text = e.what();
        }
        if (text == known) return;
        known = std::move(text);
        load();
    }

private:
    static T load() {
        const std::string json = textOf(T::file);
        if (json.empty()) return {};
        if (!isUtf8(json)) tell(T::file, " it is not in UTF-8");
        try {
            const auto found = JsonSerialize::parseJson<T>(json);
            tell(T::file, found ? unknownKeys(json, T::full()) + found->faults() : " it holds nothing");
            if (found) return *found;
        } catch (const JsonException& e) {
            tell(T::file, std::string(" ") + e.what());
        }
        return {};
    }
};

} // namespace game
