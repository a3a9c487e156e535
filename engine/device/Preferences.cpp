#include "engine/device/Preferences.h"

#include <fcntl.h>
#include <sys/file.h>

#include <filesystem>
#include <functional>
#include <map>
#include <optional>
#include <set>
#include <utility>
#include <variant>

#include "core/json/JsonException.h"
#include "core/json/JsonReader.h"
#include "core/json/JsonWriter.h"
#include "core/log/Logger.h"
#include "core/tools/FileDescriptor.h"
#include "core/tools/FileUtil.h"
#include "engine/device/Folders.h"
#include "engine/loop/FrameLoop.h"

namespace game {

namespace fs = std::filesystem;

namespace {

using Value = std::variant<int64_t, std::string>;
using Values = std::map<std::string, Value>;

struct Stored {
    fs::path file;
    Values values;
    std::set<std::string> changed; // keys that the file does not know yet
    bool isSavedSoon = false;
};

Values read(const std::string& text) {
    Values values;
    JsonReader reader(text);
    std::string_view name;
    for (reader.openObject(); reader.nextMember(name);) {
        Value& value = values[std::string(name)];
        if (reader.token() == JsonToken::String) {
            value = std::string(reader.readText());
        } else {
            reader.read(value.emplace<int64_t>());
        }
    }
    reader.finish();
    return values;
}

// The copy of the file from the last start. The file may be damaged when the power fails, and a guest has no
// other key to his account.
fs::path keptOf(const fs::path& file) {
    return file.string() + ".kept";
}

// None when it cannot be read. The file's texts may be secret: a log line tells only where it is damaged.
std::optional<Values> tryLoad(const fs::path& file) {
    try {
        const std::string text = FileUtil::readText(file);
        Values values = read(text);
        FrameLoop::guarded("keeping the preferences",
                           [&] { FileUtil::writePrivateText(keptOf(file), text); });
        return values;
    } catch (const JsonException&) {
        Logger::Error("The preferences are damaged: " + file.string());
    } catch (const std::exception& e) {
        Logger::Error(e.what());
    }
    return std::nullopt;
}

Values load(const fs::path& file) {
    if (!fs::exists(file)) return {};
    if (auto values = tryLoad(file)) return *std::move(values);
    try {
        return read(FileUtil::readText(keptOf(file)));
    } catch (const std::exception&) { // they start anew
        return {};
    }
}

Stored& stored() {
    static Stored stored;
    const fs::path file = Folders::data / "preferences.json";
    if (stored.file != file) stored = {file, load(file)};
    return stored;
}

template <class T>
T find(const std::string& key, const T& otherwise) {
    const Values& values = stored().values;
    const auto found = values.find(key);
    const T* value = found == values.end() ? nullptr : std::get_if<T>(&found->second);
    return value ? *value : otherwise;
}

void markChanged(const std::string& key) {
    stored().changed.insert(key);
    if (!std::exchange(stored().isSavedSoon, true)) FrameLoop::post(&Preferences::save);
}

// Another client of this player may have changed others since they were read here. What cannot be read is
// written anew.
void takeOthers() {
    Stored& own = stored();
    if (!fs::exists(own.file)) return;
    try {
        Values all = read(FileUtil::readText(own.file));
        for (const std::string& key : own.changed) {
            const auto mine = own.values.find(key);
            if (mine == own.values.end()) {
                all.erase(key);
            } else {
                all[key] = mine->second;
            }
        }
        own.values = std::move(all);
    } catch (const std::exception&) {
    }
}

void write() {
    JsonWriter writer({.beautify = true});
    writer.openObject();
    for (const auto& [key, value] : stored().values) {
        writer.key(key);
        std::visit([&](const auto& each) { writer.write(each); }, value);
    }
    writer.closeObject();
    FileUtil::writePrivateText(stored().file, writer.text());
    stored().changed.clear();
}

// Lets the clients on this device do it one after the other.
void inTurn(const std::function<void()>& work) {
    FrameLoop::guarded("saving the preferences", [&] {
        const fs::path file = Folders::data / "preferences.lock";
        const FileDescriptor turn(open(file.c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0600));
        if (turn.get() >= 0) flock(turn.get(), LOCK_EX);
        work();
    });
}

void change(const std::string& key, Value value) {
    const auto [place, isNew] = stored().values.try_emplace(key);
    if (!isNew && place->second == value) return;
    place->second = std::move(value);
    markChanged(key);
}

} // namespace

int64_t Preferences::number(const std::string& key, int64_t otherwise) {
    return find(key, otherwise);
}
std::string Preferences::text(const std::string& key, const std::string& otherwise) {
    return find(key, otherwise);
}
bool Preferences::has(const std::string& key) {
    return stored().values.contains(key);
}

void Preferences::set(const std::string& key, int64_t value) {
    change(key, value);
}
void Preferences::set(const std::string& key, const std::string& value) {
    change(key, value);
}
void Preferences::remove(const std::string& key) {
    if (stored().values.erase(key)) markChanged(key);
}

std::string Preferences::keepFirst(const std::string& key, const std::string& value) {
    inTurn([&] {
        takeOthers();
        if (text(key).empty()) set(key, value);
        if (!stored().changed.empty()) write();
    });
    return text(key);
}

void Preferences::save() {
    stored().isSavedSoon = false;
    if (stored().changed.empty()) return;
    inTurn([] {
        takeOthers();
        write();
    });
}

bool Preferences::isSaved(const std::string& key) {
    save();
    return !stored().changed.contains(key);
}

} // namespace game
