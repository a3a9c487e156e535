/*
 * Lays out one quest with its texts, hunted monsters, rewards and buttons, and sends the player's
 * accept or drop to the server. Set keeps a pointer to the quest and redraws at once; DoInvalidate
 * first gathers the monsters and then fills the parts in turn, with null leading to the empty
 * view. When the server has answered, refreshWindow tells QuestManager's listeners and redraws the
 * QuestWindow around it. The parts below DoInvalidate read _questData without a check, so they
 * rely on it having turned back on null.
 */
#include "client/hud/quests/QuestDetailWindow.h"

#include <algorithm>

#include "client/assets/text/LocalData.h"
#include "client/battle/control/quests/QuestManager.h"
#include "client/hud/quests/DropQuestion.h"
#include "client/hud/quests/QuestHuntMonsterIcon.h"
#include "client/hud/quests/QuestWindow.h"
#include "client/inventory/rewards/RewardWidget.h"
#include "client/texts/FieldDescTool.h"
#include "client/texts/QuestDescTool.h"
#include "client/ui/windows/Window.h"
#include "data/quests/QuestChapterTable.h"
#include "data/quests/QuestTable.h"
#include "data/texts/QuestDescTable.h"

namespace game {

AUTHORED(QuestDetailWindow, WidgetBase, empty, root, tmp_title, tmp_desctitle,
         rows<QuestHuntMonsterIcon>(monsterGrid), tmp_desc, rewardGrid, rewardItemBg,
         optional(autoScrollRect), optional(descAutoScrollRect), btns, Btn_Accept, Btn_Drop, Btn_Cleared)

void QuestDetailWindow::onCreate() {
    GUIHelper::AddButtonHandler(Btn_Drop, [this] { OnDrop(); });
    GUIHelper::AddButtonHandler(Btn_Accept, [this] { OnAccept(); });
    GUIHelper::AddButtonHandler(tmp_title->object(), [this] { onTestLineClicked(); });
    GUIHelper::AddButtonHandler(tmp_desc->object(), [this] { onTestLineClicked2(); });
}

void QuestDetailWindow::Set(const QuestData* quest) {
    _questData = quest;
    InvalidateNow();
}

void QuestDetailWindow::DoInvalidate() {
    empty->setActive(!_questData);
    root->setActive(_questData != nullptr);
    if (!_questData) return;
    // The window is used for one quest after another, so the last one's monsters have to go first.
    _huntMonsters.clear();
    for (const QuestTask& task : _questData->tasks) {
        // Other kinds of task add nothing. Two hunts with two races and one race give three icons,
        // and a race named twice appears twice.
        if (QuestData::GetAction(task.type) != QuestActionType::HuntMonster) continue;
        _huntMonsters.insert(_huntMonsters.end(), task.raceTypes->begin(), task.raceTypes->end());
    }
    tmp_title->setText(QuestDescTool::BuildTitle(*_questData));
    showTexts();
    showRewards();
    showButtons(mine().quest.findQuest(_questData->id) != nullptr, QuestWindow::isCleared(*_questData));
}

// --- Texts ---

void QuestDetailWindow::showTexts() {
    // Also guards place(), which reads the chapter's row without testing it.
    if (!Data::QuestChapterTable()->Get(_questData->chapter)) {
        tmp_desctitle->setText("-");
        return tmp_desc->setText("-");
    }
    std::string facts = textOf("questdetaildesc", "location", {place()}) + "\n";
    // A level of 0 means no requirement, so the line is left out.
    if (_questData->levelMin > 0) {
        facts += textOf("questdetaildesc", "reqlevel", {_questData->levelMin}) + "\n";
    }
    tmp_desctitle->setText(facts);
    tmp_desc->setText("\n" + description() + "\n");
    monsterGrid->object()->setActive(!_huntMonsters.empty());
    if (_huntMonsters.empty()) return;
    monsterGrid->SetData<QuestHuntMonsterIcon>(
        _huntMonsters, [](const RaceType& race, QuestHuntMonsterIcon& icon) { icon.Set(race); });
}

// Each chapter is played in one field, but a special quest has its own.
std::string QuestDetailWindow::place() const {
    std::string field = Data::QuestChapterTable()->Get(_questData->chapter)->fieldId.get();
    if (_questData->category == QuestCategory::Special) {
        // The first task that names a field wins: with "", "b" and "c" the place is "b". If none
        // does, the chapter's field stays.
        const auto first = std::ranges::find_if(_questData->tasks,
                                                [](const QuestTask& task) { return !task.fieldId.empty(); });
        if (first != _questData->tasks.end()) field = first->fieldId.get();
    }
    return FieldDescTool::buildFieldName(field);
}

std::string QuestDetailWindow::description() const {
    const auto* const table = LocalData::QuestDescTable();
    const QuestDescData* const row = table ? table->Get(_questData->id) : nullptr;
    const std::string text = row ? row->msg.GetMsg(LocalData::CurLanguage()) : "";
    // The title of the first task stands in when the table, the row or the text in the current
    // language is missing.
    return text.empty() ? format(QuestDescTool::BuildTaskTitle(*_questData, 0)) : text;
}

// --- Rewards ---

void QuestDetailWindow::showRewards() {
    constexpr int32_t places = 4; // at least
    // Compared by address, not by content. A redraw of the same quest thus keeps its reward cells,
    // and the scroll positions aren't thrown back to the start.
    if (_lastReward == &_questData->reward) return;
    _lastReward = &_questData->reward;
    RewardWidget::ClearGrid(rewardGrid, rewardItemBg);
    const int32_t count = RewardWidget::SetGridWithBG(_questData->reward, rewardGrid, rewardItemBg, nullptr,
                                                      nullptr, RewardWidget::GridOption::All, false);
    // Fills up with bare backgrounds: two rewards get two more, four or more get none. The size
    // below uses the same larger number.
    for (int32_t i = count; i < places; ++i) {
        Templates::copy(*rewardItemBg, rewardGrid->object())->setActive(true);
    }
    RewardWidget::SetSize(*rewardGrid, std::max(count, places), 1).anchoredPosition = {};
    if (autoScrollRect) autoScrollRect->ResetPosition();
    if (descAutoScrollRect) descAutoScrollRect->ResetPosition();
}

// --- Buttons ---

void QuestDetailWindow::showButtons(bool isHeld, bool isCleared) {
    const QuestData& quest = *_questData;
    const bool isSpecial = quest.category == QuestCategory::Special;
    const bool isDaily = quest.category == QuestCategory::Daily;
    const bool isByHand = isDaily || isSpecial || quest.category == QuestCategory::NpcQuest;
    btns->setActive(isByHand);
    // Quests of other categories, such as those of the story, aren't taken or dropped by hand, so
    // the buttons needn't be set while their parent is hidden.
    if (!isByHand) return;
    // Together with the two lines at the end this leaves one button at most: accept when neither
    // held nor cleared, drop when only held, and the cleared mark once cleared.
    const bool canTake = !isHeld && !isCleared;
    if (isSpecial) {
        // Only the first quest of a chain can be accepted. The others follow by themselves.
        const bool isFirst = Data::QuestTable()->getSpecialQuestFirst(quest.chapter) == quest.id;
        offer(Btn_Accept, canTake && isFirst,
              need(mine().quest.IsSpecialQuestAble(quest), "quest.specialquestfail"));
        // Narrows what was set above: a later quest of the chain that is neither held nor cleared
        // shows no buttons at all.
        btns->setActive(isCleared || isHeld || isFirst);
    } else {
        // With two quests counted a third may be taken, with three none. Daily and NPC quests are
        // checked against the same count; only the message differs.
        offer(Btn_Accept, canTake,
              need(mine().quest.countDailyQuests() < 3,
                   isDaily ? "quest.dailyquestcount_limited" : "quest.npcquestcount_limited"),
              need(mine().level() >= quest.levelMin, "quest.lowlevel", {quest.levelMin}));
    }
    Btn_Drop->object()->setActive(isHeld && !isCleared);
    Btn_Cleared->object()->setActive(isCleared);
}

void QuestDetailWindow::refreshWindow() {
    QuestManager::instance().fireQuestChanged(); // also whoever waits for him in the field
    // The widget may stand without a QuestWindow around it, so the parent is checked.
    if (auto* const window = getParent<QuestWindow>()) window->InvalidateNow();
}

void QuestDetailWindow::OnAccept() {
    NetMsg::AcceptQuest request;
    request.questId = _questData->id;
    ask(this, request, [this](const NetMsg::AcceptQuest::Result&) { refreshWindow(); });
}

void QuestDetailWindow::OnDrop() {
    // The question can stay open while this window goes away or turns to another quest. The id is
    // therefore copied now, and the window is checked when the yes comes.
    askToDrop(_questData->id, [self = Ref(this), id = _questData->id] {
        if (!self) return;
        NetMsg::DropQuest request;
        request.questId = id;
        ask(self.get(), request, [self](const NetMsg::DropQuest::Result&) { self->refreshWindow(); });
    });
}

// --- For game masters: three quick taps ---

void QuestDetailWindow::onTestLineClicked() {
    // The click is counted before the quest is checked, and only for managers. Both lines share
    // _click, so taps on the title and on the description add up to the same three.
    if (!Session::IsManager() || !_click.click() || !_questData) return;
    if (_questData->category == QuestCategory::Daily) cheat({"adddaily", toText(_questData->id)});
    if (_questData->category == QuestCategory::Main) cheat({"setmain", toText(_questData->id)});
}
void QuestDetailWindow::onTestLineClicked2() {
    if (!Session::IsManager() || !_click.click() || !_questData) return;
    if (_questData->category == QuestCategory::Main) cheat({"setmain", toText(_questData->id), "0", "true"});
}

void QuestDetailWindow::cheat(std::vector<std::string> args) {
    NetMsg::CheatQuest request;
    request.args = std::move(args);
    const auto answered = [self = Ref(this)](const NetMsg::CheatQuest::Result& reply) {
        // Listeners are told even if this window is gone by then, but only when the reply carries
        // quests.
        if (reply.quests.present()) QuestManager::instance().fireQuestChanged();
        auto* const window = self ? self->getParent<QuestWindow>() : nullptr;
        if (window) window->Invalidate();
    };
    NetMsgExtension::Request(request, NetMsgExtension::OnResult<NetMsg::CheatQuest>(answered));
}

} // namespace game
