#include "client/assets/text/LocalStringMgr.h"

#include <map>

#include "client/assets/text/KoreanParticles.h"
#include "core/generic/Exception.h"
#include "core/log/Logger.h"
#include "core/text/FormatValues.h"

namespace game {

std::string LocalStringMgr::getString(std::string_view category, std::string_view key) {
    std::string text = source ? source(category, key) : std::string();
    return text.empty() ? GetBuiltInMsg(key) : text;
}

std::string LocalStringMgr::getFormat(std::string_view category, std::string_view key,
                                      std::span<const FormatArg> values) {
    const std::string text = getString(category, key);
    if (values.empty()) return text;
    try {
        const std::string filled = formatValues(text, values);
        return CurLang == LanguageType::Korean ? chooseKoreanParticles(filled) : filled;
    } catch (const FormatException& e) {
        Logger::Exception(e, "LocalStringMgr");
        return format("{0}@{1}=>{2}", category, key, e.what());
    }
}

std::string LocalStringMgr::GetBuiltInMsg(std::string_view key) {
    struct Texts {
        std::string_view korean, english, japanese;
    };
    static const std::map<std::string_view, Texts> texts = {
        {"loginmessagewindow.title", {"알림", "Notice", "お知らせ"}},
        {"loginmessagewindow.ok", {"확인", "Ok", "確認"}},
        {"loginmessagewindow.yes", {"예", "Yes", "はい"}},
        {"loginmessagewindow.no", {"아니오", "No", "いいえ"}},
    };
    const auto found = texts.find(key);
    if (found == texts.end()) return std::string(key);
    switch (CurLang) {
        case LanguageType::Korean:
            return std::string(found->second.korean);
        case LanguageType::Japanese:
            return std::string(found->second.japanese);
        case LanguageType::English:
        case LanguageType::Thai:
        case LanguageType::Chinese:
        case LanguageType::Chinese_Simple:
        case LanguageType::Indonesia:
            return std::string(found->second.english);
        default:
            return std::string(key);
    }
}

} // namespace game
