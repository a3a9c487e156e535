/*
 * Shows the entries of the chosen type with the details of the selected one, and below them the
 * special reward for having collected enough. Show prepares the seed data and the tabs; a change
 * of tab, selection or season then ends in DoInvalidate, which redraws list, detail and special
 * reward in this order. Taking the special reward sends a request, whose effect on the character's
 * progress is applied by the reply handler in FieldGuideReplies.cpp and not here.
 */
#include "client/collections/fieldguide/FieldGuideWindow.h"

#include "client/collections/FieldGuideDescTool.h"
#include "client/collections/fieldguide/FieldGuideDetailWidget.h"
#include "client/collections/fieldguide/FieldGuideListWidget.h"
#include "client/collections/fieldguide/FieldguideNotifierWidget.h"
#include "client/net/stores/DataStore.h"
#include "client/news/NotifierManager.h"
#include "client/ui/tabs/TabMenuGroupWidget.h"
#include "client/ui/windows/Window.h"
#include "core/log/Logger.h"
#include "data/collections/FieldGuideTable.h"
#include "messages/travel/FieldGuide.h"
#include "state/collections/GuideProgress.h"

namespace game {

AUTHORED(FieldGuideWindow, WidgetWindow, tabs, list, detail, completedDescription, iconGetSpecialReward,
         btnGetSpecialReward)

class FieldGuideWindow::TabData : public ITabData {
public:
    const FieldGuideType type;

    explicit TabData(FieldGuideType type) : type(type) {}
    std::string getText() const override { return FieldGuideDescTool::BuildTypeName(type); }
    void initNotifier(TabMenu&, INotifierWidget* notifier) override {
        // The badge learns from its tab which type to check; another kind of notifier is left as
        // it is.
        if (auto* const badge = dynamic_cast<FieldguideNotifierWidget*>(notifier))
            badge->fieldguideType = type;
    }
};

FieldGuideType FieldGuideWindow::chosen() const {
    const auto tab = tabs->GetSelected<TabData>();
    // While no tab is selected, Hunt stands in, so that callers need no case for it.
    return tab ? tab->type : FieldGuideType::Hunt;
}

void FieldGuideWindow::onCreate() {
    onClick(btnGetSpecialReward, [this] { OnGetSpecialReward(); });
    GUIHelper::AddLongButtonAndAddListener(iconGetSpecialReward->object(), {},
                                           [this] { OnTabSpecialReward(); }, {});
}
void FieldGuideWindow::onEnable() {
    Logger::Log(format("subscribeFieldguideState {0}", true));
    listen(DataStore::FieldguideStateChanged, [this](int32_t seed) { OnStateChanged(seed); });
}

void FieldGuideWindow::onDisable() {
    Logger::Log(format("subscribeFieldguideState {0}", false));
}

// --- What is shown ---

void FieldGuideWindow::Show(bool show) {
    if (show) {
        // The season's data has to fit the current phase and level before the tabs and the list
        // are filled from it.
        FieldGuideInfo::UpdateSeedData(mine().fieldGuideInfo.seasonInfo.phase, FieldGuideInfo::AddCntLimit,
                                       mine().level());
        // The cast gives null when the window was opened without a type or with something else; it
        // then begins with Hunt.
        const auto* const wanted = std::any_cast<FieldGuideType>(&param);
        const std::vector<std::shared_ptr<TabData>> all{
            std::make_shared<TabData>(FieldGuideType::Hunt),
            std::make_shared<TabData>(FieldGuideType::Acquisition)};
        tabs->init<TabData>([this](const auto&) { OnTabChanged(); },
                            static_cast<int32_t>(wanted ? *wanted : FieldGuideType::Hunt), all);
    }
    WidgetWindow::Show(show);
}

void FieldGuideWindow::OnTabChanged() {
    // The list calls back when it needs the window redrawn, since the detail depends on what is
    // selected in it.
    list->Set(chosen(), [this] { Invalidate(); });
    Invalidate();
}

void FieldGuideWindow::DoInvalidate() {
    // The list comes first, because the detail takes its selection from it.
    list->DoInvalidate();
    detail->Set(list->selected());
    EngineHelper::setActive(detail, list->selected()); // as long as there never was one
    showSpecialReward();
    // Each redraw also has the badges checked anew, as the new state may have brought or used up a
    // reward.
    NotifierManager::Notify(NotifyType::Fieldguide);
}

// Another week may have begun, with other entries.
void FieldGuideWindow::OnStateChanged(int32_t newSeed) {
    Logger::Log(format("newSeed recieved :{0}", newSeed));
    // The new seed has to be in place before the redraw, or the old season's entries would be
    // shown again.
    FieldGuideInfo::UpdateSeedData(newSeed, FieldGuideInfo::AddCntLimit, mine().level());
    Invalidate();
}

// --- What enough entries of a week bring ---

const FieldGuideData* FieldGuideWindow::specialReward() const {
    return Data::FieldGuideTable()->getSpecialReward(chosen(), mine().getFieldGuideWeeks());
}

void FieldGuideWindow::showSpecialReward() {
    const FieldGuideData* const special = specialReward();
    // No special reward counts as a cutline of 0. The early return below thus also covers the null
    // pointer, and the lines after it may use `special`.
    const int32_t needed = special ? special->specialrewardcollectcutline : 0;
    GUIHelper::setFormat(completedDescription, FieldGuideDescTool::BuildTypeName(chosen()),
                         mine().getFieldGuideElementRewardedCount(chosen()), needed);
    EngineHelper::setActive(iconGetSpecialReward, needed > 0);
    if (needed == 0) {
        Logger::Error("specialrewardcutline is 0");
        return GUIHelper::SetInteractable(btnGetSpecialReward, false);
    }
    if (!special->rewards.empty())
        FieldGuideDescTool::applyRewardInfo(iconGetSpecialReward, &special->rewards.front());
    // Tells the two reasons for a disabled button apart: the reward was taken already, or too
    // little has been collected for it.
    const bool isTaken = mine().isFieldGuideSpecialRewarded(special->id);
    GUIHelper::SetInteractable(
        btnGetSpecialReward, GuideProgress::isTakable(mine(), *special),
        Toast::Key(isTaken ? "fieldguide.already_specialrewarded" : "fieldguide.notreport_specialrewarded"));
}

void FieldGuideWindow::OnTabSpecialReward() {
    // Looked up at each press and not kept, since the tab or the week may have changed since the
    // last redraw.
    const FieldGuideData* const special = specialReward();
    if (!special) return;
    if (special->rewards.empty()) return Logger::Log("rewards count is 0");
    FieldGuideRewardWidget::explain(special->rewards.front(), *iconGetSpecialReward->object());
}

void FieldGuideWindow::OnGetSpecialReward() {
    if (ContentLocks::get().isLock(ContentLockType::FieldGuide, true)) return;
    const FieldGuideData* const special = specialReward();
    // Checked again at the click, because the button's state dates from the last redraw.
    if (!special || !GuideProgress::isTakable(mine(), *special)) return;
    NetMsg::FieldGuide_GetSpecialReward request;
    request.type = special->type;
    request.id = special->id;
    // This answer brings the message alone; the reward itself and the mark that it was taken come
    // from `taken` in FieldGuideReplies.cpp.
    ask(this, request, [](const NetMsg::FieldGuide_GetSpecialReward::Result&) {
        Toast::ShowMsg(Toast::Key("fieldguide.specialrewarded"));
    });
}

} // namespace game
