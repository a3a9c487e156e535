#include "client/app/storage/SaveDataField.h"

#include <filesystem>
#include <unordered_map>

#include "client/app/storage/SaveDataCipher.h"
#include "client/platform/PlatformUtil.h"
#include "core/json/JsonSerialize.h"
#include "core/log/Logger.h"
#include "core/settings/BuildSetting.h"
#include "core/settings/RegionSetting.h"
#include "core/text/TextUtil.h"
#include "engine/device/Folders.h"
#include "engine/device/Preferences.h"

namespace game::ClientSaveData {

namespace {

const SaveDataCipher& cipher() {
    static const std::string& passPhrase = BuildSetting::currentSetting().saveDataPassPhrase;
    static const SaveDataCipher cipher(passPhrase.empty() ? PlatformUtil::deviceId() : passPhrase);
    return cipher;
}

// The enciphered texts that were read or saved so far, by their names: some are asked for in every frame.
std::unordered_map<std::string, std::string>& known() {
    static std::filesystem::path folder; // whose preferences they are from
    static std::unordered_map<std::string, std::string> texts;
    if (folder != Folders::data) {
        folder = Folders::data;
        texts.clear();
    }
    return texts;
}

std::string load(const std::string& name) {
    const std::string enciphered = Preferences::text(SaveDataCipher::keyOf(name));
    if (enciphered.empty()) return {};
    if (auto text = cipher().decipher(enciphered)) return std::move(*text);
    Logger::Warning("The saved value " + name + " is damaged and counts as none");
    return {};
}

constexpr std::string_view lineSeparator = ";;;";
constexpr char dataSeperator = ';';

} // namespace

std::string GetString(std::string_view key, bool rawKey) {
    const std::string name(key);
    if (rawKey) return Preferences::text(name);
    auto& texts = known();
    const auto found = texts.find(name);
    return found != texts.end() ? found->second : texts[name] = load(name);
}

void SetString(std::string_view key, std::string_view value, bool rawKey) {
    const std::string name(key);
    const std::string text(value);
    if (rawKey) {
        Preferences::set(name, text);
    } else {
        Preferences::set(SaveDataCipher::keyOf(name), cipher().encipher(text));
        known()[name] = text;
    }
    Preferences::save();
}

void RemoveKey(std::string_view key, bool rawKey) {
    const std::string name(key);
    Preferences::remove(rawKey ? name : SaveDataCipher::keyOf(name));
    if (!rawKey) known().erase(name);
    Preferences::save();
}

// --- Values as texts ---

void internal::read(std::string_view text, std::string& value) {
    value = text;
}
std::string internal::write(const std::string& value) {
    return value;
}

void internal::read(std::string_view text, std::vector<std::string>& lines) {
    while (!text.empty()) {
        const std::size_t end = text.find(lineSeparator);
        if (end != 0) lines.emplace_back(text.substr(0, end));
        text.remove_prefix(end == std::string_view::npos ? text.size() : end + lineSeparator.size());
    }
}
std::string internal::write(const std::vector<std::string>& lines) {
    std::string text;
    for (const std::string& line : lines) text.append(text.empty() ? "" : lineSeparator).append(line);
    return text;
}

void internal::read(std::string_view text, std::vector<int32_t>& numbers) {
    for (const std::string_view piece : split(text, dataSeperator)) {
        int32_t number = 0;
        if (tryParse(piece, number)) numbers.push_back(number);
    }
}
std::string internal::write(const std::vector<int32_t>& numbers) {
    std::string text;
    for (const int32_t number : numbers) text += (text.empty() ? "" : ";") + toText(number);
    return text;
}

void internal::read(std::string_view text, AutoFeedSetting& setting) {
    try {
        if (const auto saved = JsonSerialize::parseJson<AutoFeedSetting>(text)) setting = *saved;
    } catch (const JsonException& e) {
        Logger::Warning("The saved auto-feed setting counts as none: " + e.withoutValue());
    }
}
std::string internal::write(const AutoFeedSetting& setting) {
    return JsonSerialize::serializeToJson(setting);
}

} // namespace game::ClientSaveData
