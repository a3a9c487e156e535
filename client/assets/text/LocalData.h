#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <typeindex>
#include <unordered_map>
#include <vector>

#include "client/app/modules/ModuleBase.h"
#include "client/assets/text/LocalDataLoader.h"

namespace game {

class CombatantChatBalloonTable;
class DialogTable;
class LoginStoryTable;
class NpcChatBalloonTable;
class QuestChatBalloonTable;
class QuestDescTable;

// The player's language, and the tables whose texts are in that language alone:
//
//     const DialogData* dialog = LocalData::DialogTable()->Get(id);
//
// LocalStringMgr has all short texts. Tables stay for the life of the process, as all others do.
class LocalData : public ModuleBase<LocalData> {
public:
    // The tables were loaded, or the player has chosen another language. A change of language raises it
    // twice.
    static Event<LanguageType> onNationChanged;

    // What the player has chosen, or else the language that the edition has for the device.
    static LanguageType CurLanguage();
    static void setCurLanguage(LanguageType language); // remembered on the device; nothing is loaded
    // The player chooses another language. One that the game has no texts in is English.
    static void changeNationFlag(LanguageType newNation);

    // The loaded table, or null.
    template <class T>
    static const T* GetTable() {
        return dynamic_cast<const T*>(GetTable(typeid(T)));
    }
    static ITableBase* GetTable(std::type_index tblType);
    static const game::LoginStoryTable* LoginStoryTable();
    static const game::DialogTable* DialogTable();
    static const game::QuestChatBalloonTable* QuestChatBalloonTable();
    static const game::NpcChatBalloonTable* NpcChatBalloonTable();
    static const game::CombatantChatBalloonTable* CombatantChatBalloonTable();
    static const game::QuestDescTable* QuestDescTable();

    // Loads the table in place of the one that is there, from its file or from these bytes. What cannot be
    // read throws, and the old one stays.
    template <class T>
    static const T* loadTable(LanguageType lang) {
        return dynamic_cast<const T*>(&load(*GetLoader(typeid(T)), lang));
    }
    template <class T>
    static const T* loadTable(LanguageType lang, std::span<const uint8_t> buf) {
        return dynamic_cast<const T*>(&load(*GetLoader(typeid(T)), lang, buf));
    }
    static void loadAll(); // a table that fails is logged, and the others still load
    static void ClearTables();

    static const std::vector<std::unique_ptr<ILocalDataLoader>>& loaders();
    static ILocalDataLoader* GetLoader(std::type_index tblType); // null for any other table
    // For developers: adds the rows of a source text to the loaded table.
    static void UpdateLocalData(std::type_index tblType, const std::string& csvPath, std::string csvText);

    // The player's part of a text that holds several languages: "<en>Hello<ko>안녕하세요".
    static std::string ParseLocalizedString(std::string_view composedStr);

    Routine DoInit(TaskToken) override;
    void DoRelease() override {}

    inline static LanguageType curFlag = LanguageType::None; // until somebody asks for it

private:
    static ITableBase& load(ILocalDataLoader& loader, LanguageType lang);
    static ITableBase& load(ILocalDataLoader& loader, LanguageType lang, std::span<const uint8_t> buf);

    static std::unordered_map<std::type_index, ITableBase*> tables;
};

} // namespace game
