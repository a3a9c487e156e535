/*
 * Lets the player browse quests by category and chapter and shows the details of the chosen one.
 * Show() settles the category and builds the main tabs; the callbacks of both tab rows store a
 * choice and invalidate the window. DoInvalidate passes the chosen chapter to the list and the
 * list's selected quest to the details. An absent _chapters is the sign that the chapter tabs must
 * be built again, so whoever changes the category has to reset it. The chosen chapter is
 * remembered for each category, and the scrolls have a panel of their own in place of chapters,
 * list and details.
 */
#include "client/hud/quests/QuestWindow.h"

#include <algorithm>

#include "client/hud/quests/QuestDetailWindow.h"
#include "client/hud/quests/QuestList.h"
#include "client/hud/quests/QuestPanels.h"
#include "client/hud/tutorials/TutorialMgr.h"
#include "client/net/session/CurrentBattle.h"
#include "client/news/events/SpecialInfoManager.h"
#include "client/platform/services/PelandroMgr.h"
#include "client/texts/FieldDescTool.h"
#include "client/texts/QuestDescTool.h"
#include "client/ui/windows/Window.h"
#include "data/quests/QuestChapterTable.h"
#include "data/quests/QuestTable.h"
#include "messages/quests/QuestLog.h"
#include "state/quests/DailyQuests.h"

namespace game {

AUTHORED(QuestWindow, WidgetWindow, mainTabs, chapters, questList, detailWindow, scrolls)

bool QuestWindow::isCleared(const QuestData& quest) {
    return isQuestDone(mine().quest, quest) || SpecialInfoManager::isClearedQuest(quest);
}

void QuestWindow::onEnable() {
    // The client is given this window itself, so onDisable has to take it back. The window gets
    // messages only in between.
    if (GameClient* const client = GameClient::Instance) client->addReceiveFilter(this);
}
void QuestWindow::onDisable() {
    if (GameClient* const client = GameClient::Instance) client->removeReceiveFilter(this);
}
void QuestWindow::OnMsg(const NetMsgResult& message) {
    // The cast gives null for other messages, which are thus ignored. _chapters stays as it is, so
    // a quest update redraws the list without building the chapter tabs again.
    if (dynamic_cast<const NetMsg::UpdateQuestNotify*>(&message)) Invalidate();
}

// --- The kinds ---

std::string QuestWindow::MainTabData::getText() const {
    return QuestDescTool::BuildCategory(category);
}

// Tabs stay from one opening to the next, and new ones go to the end: if Main, Daily and Scroll
// are there and a special quest comes up later, Special stands after Scroll.
void QuestWindow::refreshCategory() {
    for (const QuestCategory each : {QuestCategory::Main, QuestCategory::Daily, QuestCategory::NpcQuest}) {
        if (Data::QuestTable()->HasQuestsByCategory(each)) AddQuestCategory(each);
    }
    if (SpecialInfoManager::isAbleSpecialQuest()) {
        AddQuestCategory(QuestCategory::Special);
    } else {
        RemoveQuestCategory(QuestCategory::Special);
    }
    // Has to come after the loop, which adds this category whenever the table has quests for it.
    if (ContentLocks::get().isLock_NpcQuestAll()) RemoveQuestCategory(QuestCategory::NpcQuest);
    mine().scrollQuest.list.empty() ? RemoveQuestCategory(QuestCategory::Scroll)
                                    : AddQuestCategory(QuestCategory::Scroll);
}
void QuestWindow::AddQuestCategory(QuestCategory category) {
    if (std::ranges::find(categories, category, &MainTabData::category) != categories.end()) return;
    categories.push_back(std::make_shared<MainTabData>(category));
}
void QuestWindow::RemoveQuestCategory(QuestCategory category) {
    std::erase_if(categories, [=](const auto& tab) { return tab->category == category; });
    // Applies even if there was no such tab: a window opened for Special while there is no special
    // quest falls back to Main.
    if (_selectedCategory == category) _selectedCategory = QuestCategory::Main;
}

void QuestWindow::Show(bool show) {
    if (show) {
        if (param.has_value()) _selectedCategory = getParam<QuestCategory>();
        clearParam(); // the player may choose another one, and come back
        if (_selectedCategory == QuestCategory::NotUse) _selectedCategory = QuestCategory::Main;
        // Each opening looks for the chapters again, as special quests and the locks of NPC quests
        // may have changed since.
        _chapters.reset();
        refreshCategory();
        // Only now, because refreshCategory can change both the tabs and the selected category.
        const auto selected = std::ranges::find(categories, _selectedCategory, &MainTabData::category);
        const auto onSelected = [this](const std::shared_ptr<MainTabData>& tab) { OnMainTabSelected(*tab); };
        mainTabs->init(onSelected, static_cast<int32_t>(selected - categories.begin()), categories);
        if (selected != categories.end()) mainTabs->SetSelected(*selected);
        TutorialMgr::ShowTutorial(object(), TutorialInfoType::Info_15);
    }
    WidgetWindow::Show(show);
}

void QuestWindow::OnMainTabSelected(const MainTabData& tab) {
    // Compared before the new category is stored, else they would always be equal. A tap on the
    // present tab thus keeps its chapters.
    if (tab.category != _selectedCategory) _chapters.reset();
    _selectedCategory = tab.category;
    if (tab.category == QuestCategory::Special) {
        PelandroMgr::EventCheck(PelandroMgr::AddEventType::CK_SpecialEvent);
    }
    Invalidate();
}

// --- Their chapters ---

std::string QuestWindow::ChapterTabData::getText() const {
    switch (category) {
        case QuestCategory::Main:
            return QuestDescTool::BuildChapter(chapter->id);
        case QuestCategory::Daily:
            return FieldDescTool::buildFieldName(chapter->fieldId.get());
        case QuestCategory::Special: {
            // The special quest may no longer be found while its tab is still there; the tab then
            // has no title.
            const auto* const special = SpecialInfoManager::getSpecialQuest(chapter->id);
            return special ? special->title : "";
        }
        default:
            return toText(chapter->id);
    }
}
bool QuestWindow::ChapterTabData::isSame(const ITabData& other) const {
    // The cast is unchecked, so these tabs may only be compared with others of their kind. Each
    // search makes new tab objects, so the same chapter is recognised by its category and its
    // table row, not by the tab's address.
    const auto& tab = static_cast<const ChapterTabData&>(other);
    return category == tab.category && chapter == tab.chapter;
}

QuestWindow::Chapter QuestWindow::selectedChapter() const {
    // Looked up with find, as operator[] would add an empty entry and is not possible in a const
    // method.
    const auto found = _selectedChapters.find(_selectedCategory);
    return found == _selectedChapters.end() ? nullptr : found->second;
}
void QuestWindow::OnChapterSelected(const Chapter& tab) {
    _selectedChapters[_selectedCategory] = tab;
    Invalidate();
}

std::vector<QuestWindow::Chapter> QuestWindow::findChapters() const {
    std::vector<Chapter> tabs;
    const auto add = [&](const QuestChapterData* chapter) {
        // Leaves out chapters without quests of this category, and special quests whose link leads
        // to no chapter.
        if (!chapter || !Data::QuestTable()->HasQuestsByChapter(chapter->id, _selectedCategory)) return;
        const bool isClosed = _selectedCategory == QuestCategory::NpcQuest &&
                              ContentLocks::get().isDisable_NpcQuest(chapter->id);
        if (!isClosed) tabs.push_back(std::make_shared<ChapterTabData>(_selectedCategory, chapter));
    };
    if (_selectedCategory == QuestCategory::Special) {
        for (const auto& each : SpecialInfoManager::getSpecialQuestList()) {
            add(Data::QuestChapterTable()->Get(each.linkId));
        }
    } else {
        for (const QuestChapterData* const each : Data::QuestChapterTable()->GetAll()) add(each);
    }
    return tabs;
}

// Chooses the chapter that is shown: in the story the one to which the player has come, else the one that he
// saw last.
void QuestWindow::chooseChapter(const std::vector<Chapter>& tabs) {
    // A reference into the map, so the assignments below store the choice. It also adds an empty
    // entry for a new category, which buildChapters removes again if no tab fits.
    Chapter& selected = _selectedChapters[_selectedCategory];
    const auto find = [&](auto isWanted) {
        const auto found = std::ranges::find_if(tabs, isWanted);
        return found == tabs.end() ? nullptr : *found;
    };
    // The story's chapter replaces an earlier choice, but only when the tabs are built. A tap on
    // another chapter keeps _chapters, so it lasts until the next opening or change of category.
    if (_selectedCategory == QuestCategory::Main) {
        const auto quest = mine().quest.mainQuest();
        const int32_t present = quest && quest->data() ? quest->data()->chapter : 0;
        const Chapter found = find([=](const auto& tab) { return tab->chapter->id == present; });
        if (found) selected = found;
    } else if (!selected && _selectedCategory == QuestCategory::Daily) {
        // Prefers the daily chapter of the field where the hero is now. If there is none, the
        // choice stays empty and buildChapters takes the first tab.
        const std::string field = CurrentBattle::getFieldId();
        selected = find([&](const auto& tab) { return tab->chapter->fieldId == field; });
    } else if (!selected && !tabs.empty()) {
        selected = tabs.front();
    }
}

void QuestWindow::buildChapters() {
    _chapters = findChapters();
    chooseChapter(*_chapters);
    // Sorted after the choice, so the front tab in chooseChapter is the first one found, not the
    // one with the lowest id. The place below counts in the sorted order: of 7, 3 and 5 with 7
    // chosen, it is 2.
    std::ranges::stable_sort(*_chapters, {}, [](const auto& tab) { return tab->chapter->id; });
    const auto isSelected = [selected = selectedChapter()](const Chapter& tab) {
        return selected && tab->isSame(*selected);
    };
    auto found = std::ranges::find_if(*_chapters, isSelected);
    // The chapter that was selected may be gone.
    if (found == _chapters->end()) _selectedChapters.erase(_selectedCategory);
    const int32_t place = found == _chapters->end() ? 0 : static_cast<int32_t>(found - _chapters->begin());
    const auto tabs = *_chapters; // a callback may find others
    const auto onSelected = [this](const Chapter& tab) { OnChapterSelected(tab); };
    chapters->init(onSelected, place, tabs);
    if (!tabs.empty()) chapters->SetSelected(tabs[static_cast<std::size_t>(place)]);
}

void QuestWindow::DoInvalidate() {
    const bool showsScrolls = _selectedCategory == QuestCategory::Scroll;
    if (showsScrolls && mine().scrollQuest.list.empty()) {
        Close(); // the hero has set out with the last one
        return;
    }
    EngineHelper::setActive(chapters, !showsScrolls);
    EngineHelper::setActive(questList, !showsScrolls);
    EngineHelper::setActive(detailWindow, !showsScrolls);
    // Shown or hidden only on a change, not at every redraw.
    if (scrolls->isActive() != showsScrolls) scrolls->Show(showsScrolls);
    if (showsScrolls) return scrolls->DoInvalidate();
    if (!_chapters) buildChapters();
    // Read after buildChapters, which may choose another chapter or drop the old one.
    const Chapter chapter = selectedChapter();
    questList->Set(chapter ? chapter->chapter : nullptr, _selectedCategory);
    // The details follow the list's own choice, so the list has to be set first.
    detailWindow->Set(questList->selectedQuest);
}

} // namespace game
