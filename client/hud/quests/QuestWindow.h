#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "client/net/Network.h"
#include "client/ui/tabs/TabMenuGroupWidget.h"
#include "client/ui/windows/WidgetWindow.h"
#include "data/quests/QuestData.h"

namespace game {

class QuestChapterData;
class QuestDetailWindow;
class QuestList;
class QuestPanel_Scroll;

// All quests of the game, by kind and chapter, with what the chosen one is about. It may be opened with a
// QuestCategory.
class QuestWindow : public WidgetWindow, public Network::IReceiveFilter {
public:
    struct MainTabData : ITabData {
        const QuestCategory category;
        explicit MainTabData(QuestCategory category) : category(category) {}
        std::string getText() const override;
    };
    struct ChapterTabData : ITabData {
        const QuestCategory category;
        const QuestChapterData* const chapter;
        ChapterTabData(QuestCategory category, const QuestChapterData* chapter)
            : category(category), chapter(chapter) {}
        std::string getText() const override;
        bool isSame(const ITabData& other) const override;
    };
    using Chapter = std::shared_ptr<ChapterTabData>;

    Ref<TabMenuGroupWidget> mainTabs, chapters;
    Ref<QuestList> questList;
    Ref<QuestDetailWindow> detailWindow;
    Ref<QuestPanel_Scroll> scrolls; // in place of all that, for that kind

    std::vector<std::shared_ptr<MainTabData>> categories; // in the order in which they were added
    QuestCategory selectedCategory() const { return _selectedCategory; }
    Chapter selectedChapter() const; // of that category, none for none
    // The character is through with it, for good or for that day.
    static bool isCleared(const QuestData& quest);

    void Show(bool show) override;
    void DoInvalidate() override;
    void OnMsg(const NetMsgResult& message) override;
    void onEnable() override;
    void onDisable() override;
    COMPONENT

private:
    void refreshCategory();
    void AddQuestCategory(QuestCategory category);
    void RemoveQuestCategory(QuestCategory category);
    void OnMainTabSelected(const MainTabData& tab);
    void OnChapterSelected(const Chapter& tab);
    std::vector<Chapter> findChapters() const;
    void chooseChapter(const std::vector<Chapter>& tabs);
    void buildChapters();

    QuestCategory _selectedCategory = QuestCategory::NotUse; // none yet
    std::map<QuestCategory, Chapter> _selectedChapters;
    std::optional<std::vector<Chapter>> _chapters; // absent when they must be found anew
};

} // namespace game
