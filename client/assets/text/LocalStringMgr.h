#pragma once

#include <cstdint>
#include <functional>
#include <initializer_list>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "client/app/modules/ModuleBase.h"
#include "core/containers/Maybe.h"
#include "core/text/Format.h"
#include "core/text/LanguageType.h"

namespace game {

class Font;
class Label;

// The game's texts in the player's language, by category and key:
//
//     LocalStringMgr::getFormat("toasts", "quest.lowlevel", {10}) // "You need level 10"
//
// A key may have any letter case, a category has its own. What is missing shows as "ui@ok", or "<<ui>>#ok"
// where the whole category is missing: the sample game's texts are in sampledata/localstring/.
class LocalStringMgr : public ModuleBase<LocalStringMgr> {
public:
    // Whatever shows texts for longer. It leaves again before it goes.
    class IInvalidate {
    public:
        virtual bool isActive() const = 0;
        // The language has changed.
        virtual void Invalidate() = 0;

    protected:
        ~IInvalidate() = default;
    };

    static LanguageType CurLang();

    // Empty, with a warning, while no texts are loaded.
    static std::string getString(std::string_view category, std::string_view stringKey);
    // With `returnNull` a missing text is absent. The language is always the player's.
    static Text getString(std::string_view category, std::string_view stringKey, bool returnNull);
    static Text getString(std::string_view category, std::string_view stringKey, LanguageType /*lang*/,
                          bool returnNull) {
        return getString(category, stringKey, returnNull);
    }
    static bool hasString(std::string_view category, std::string_view stringKey);
    static std::vector<std::pair<std::string, std::string>> getStrings(std::string_view category);
    // Until the texts are loaded again.
    static void setString(std::string_view category, std::string_view stringKey, LanguageType lang,
                          const std::string& value);

    // With its places filled, in Korean also with the particles that follow them. Without values the text
    // stays as it is. A text that cannot be filled shows its key and what is wrong.
    static std::string getFormat(std::string_view category, std::string_view stringKey,
                                 std::span<const FormatArg> args) {
        return getFormat(category, stringKey, args, false);
    }
    static std::string getFormat(std::string_view category, std::string_view stringKey,
                                 std::initializer_list<FormatArg> args) {
        return getFormat(category, stringKey, std::span(args.begin(), args.size()));
    }
    // Absent for a missing text.
    static Text getFormatAllowNull(std::string_view category, std::string_view stringKey,
                                   std::initializer_list<FormatArg> args) {
        return getFormat(category, stringKey, std::span(args.begin(), args.size()), true);
    }

    // Texts that are there before any data. The key when it is none of them, or lacks the language.
    static std::string GetBuiltInMsg(std::string_view key);
    static std::string GetBuiltInMsg(std::string_view key, std::initializer_list<FormatArg> args);

    // Hears of each missing text that somebody would have read: for those who write them, and for tests.
    static std::function<void(const std::string& shown)> onMissing;

    // Whether a Korean syllable is in the text.
    static bool IsHaveKorean(std::string_view target);

    static void RegisterInvalidator(IInvalidate* inval); // once, however often it is called
    static void UnregisterInvalidator(IInvalidate* inval);

    // That of the language; none for the standard one.
    static Font* getFont();
    static void ChangeFont(Label* txt);
    // Forgets what ChangeFont made for the labels of a scene.
    static void ClearMaterials();

    static void OnLocalDataLoaded();

    Routine DoInit(TaskToken) override;
    void DoRelease() override;

private:
    static Text getFormat(std::string_view category, std::string_view stringKey,
                          std::span<const FormatArg> args, bool returnNull);
    static void OnNationChanged();
    static void RefreshNationFont();
};

} // namespace game
