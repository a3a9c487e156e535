/*
 * Lists the quests of one chapter and category and keeps track of the selected one. QuestList::Set
 * stores the choice and DoInvalidate builds the sorted _datas, from which the grid's rows are
 * filled through the other QuestList::Set. A click travels the other way, from QuestListItem_Quest
 * through QuestListItem to OnSelected, which notes the quest and has the QuestWindow redraw. The
 * rows hold plain pointers to quest data and look up the player's progress afresh whenever they
 * are drawn.
 */
#include "client/hud/quests/QuestList.h"

#include <algorithm>

#include "client/hud/quests/QuestWindow.h"
#include "client/news/events/SpecialInfoManager.h"
#include "client/texts/QuestDescTool.h"
#include "client/ui/windows/Window.h"
#include "data/quests/QuestChapterTable.h"
#include "data/quests/QuestTable.h"

namespace game {

AUTHORED(QuestListItem_Quest, WidgetBase, activated, selected, icon_clear, icon_noclear, complete, tmp_title,
         progress, progressLabel)
AUTHORED(QuestListItem, WidgetBase, questWidget)
AUTHORED(QuestList, WidgetBase, rows<QuestListItem>(list))

// --- A row ---

void QuestListItem_Quest::onCreate() {
    GUIHelper::AddButtonHandler(object(), [this] { OnDetail(); });
}
void QuestListItem_Quest::OnDetail() {
    if (onDetail) onDetail();
}
void QuestListItem_Quest::Set(const QuestData* quest) {
    questData_ = quest;
    InvalidateNow();
}

void QuestListItem_Quest::DoInvalidate() {
    if (!questData_) return;
    const QuestData& quest = *questData_;
    const auto held = mine().quest.findQuest(quest.id);
    const bool isCleared = QuestWindow::isCleared(quest);
    const bool isByHand = quest.category != QuestCategory::Main;
    activated->object()->setActive(isByHand && !isCleared);
    // Selected means that the player holds the quest. Story quests have no such mark, as it was
    // hidden just above.
    if (isByHand) activated->setSelected(held != nullptr);
    progress->object()->setActive(held || isCleared);
    EngineHelper::setActive(progressLabel, held != nullptr);
    const auto tasks = static_cast<int64_t>(quest.tasks.size());
    // With four tasks and index 1 it shows 1 of 4, and a cleared quest 4 of 4. isCleared is asked
    // first because held may be null then.
    if (held || isCleared) progress->SetPercent(isCleared ? tasks : held->taskIdx, tasks);
    tmp_title->setText(QuestDescTool::BuildTitle(quest));
    // Exactly one of these three is on: not taken, taken, or cleared.
    EngineHelper::setActive(icon_noclear, !isCleared && !held);
    EngineHelper::setActive(icon_clear, !isCleared && held);
    EngineHelper::setActive(complete, isCleared);
}

void QuestListItem::onCreate() {
    questWidget->onDetail = [this] {
        // Looked up at the click, because the list sets this handler later, each time it fills the
        // row.
        if (onDetail) onDetail(*this);
    };
}
void QuestListItem::SetQuest(const QuestData* quest, bool force) {
    // The same pointer doesn't mean the same look: progress changes while the quest data stays.
    // force is there to redraw the row anyway.
    if (!force && quest == questData_) return;
    questData_ = quest;
    InvalidateNow();
}
void QuestListItem::DoInvalidate() {
    questWidget->object()->setActive(true);
    questWidget->Set(questData_);
}

// --- The list ---

void QuestList::Set(const QuestChapterData* chapter, QuestCategory category) {
    // Compared before the two fields are overwritten, or it could never be true.
    _changed = category != _category || chapter != _chapter;
    _chapter = chapter;
    _category = category;
    InvalidateNow();
}

void QuestList::DoInvalidate() {
    _datas =
        _chapter ? Data::QuestTable()->getQuestsByChapter(_chapter->id, _category) : QuestTable::Quests();
    std::ranges::sort(_datas, {}, &QuestData::id);
    // Has to come before the rows are filled, since they compare themselves with selectedQuest. A
    // choice from another chapter is dropped here.
    if (std::ranges::find(_datas, selectedQuest) == _datas.end()) selectedQuest = nullptr;
    list->SetData(this, true);
    // Scrolls once after a change of chapter or category. Later redraws leave the player's
    // position alone.
    if (std::exchange(_changed, false)) list->setPos(startRow());
}

// The row to which the list scrolls: in the story that of the present quest, otherwise the first one.
int32_t QuestList::startRow() const {
    if (_category != QuestCategory::Main) return 0;
    const auto present = std::ranges::find(_datas, mine().quest.mainQuestId(), &QuestData::id);
    // With quests 101, 102 and 103 and 102 as the present one this gives 1. It is -1 when the
    // present quest isn't in this list.
    return present == _datas.end() ? -1 : static_cast<int32_t>(present - _datas.begin());
}

void QuestList::Set(int32_t idx, SceneObject& obj, bool force) {
    auto* const row = obj.get<QuestListItem>();
    const QuestData* const quest = _datas[static_cast<std::size_t>(idx)];
    row->SetQuest(quest, force);
    // Set apart from SetQuest, which may skip an unchanged quest, so that the mark still moves
    // when only the selection changes.
    EngineHelper::setActive(row->questWidget->selected, quest == selectedQuest);
    row->onDetail = [this](const QuestListItem& item) { OnSelected(item); };
}

void QuestList::OnSelected(const QuestListItem& item) {
    selectedQuest = item.questData();
    if (auto* const window = getParent<QuestWindow>()) window->Invalidate();
}

} // namespace game
