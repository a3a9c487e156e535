/*
 * Fills one row of an event's list of steps. The highest step already rewarded and the recorded
 * progress decide whether this step is taken, due or still open, and the buttons, marks and
 * colours follow from that. The connecting lines depend as well on the step that the player is
 * working towards. The icons are filled separately, in a grid with a fixed least number of places.
 */
#include "client/events/steps/EventAchievementRewardListItem.h"

#include "client/events/pages/EventClaims.h"
#include "client/inventory/icons/ItemIconWidget.h"
#include "client/news/events/EventDataManager.h"
#include "client/social/MailDescTool.h"
#include "client/ui/windows/Window.h"
#include "records/events/EventDataSchema.h"
#include "records/mail/MailRewardItem.h"

namespace game {

AUTHORED(EventAchievementRewardListItem, Component, rows<ItemIconWidget>(itemGrid), objReward, objRewardNot,
         objComplete, imgRewardBoardBG, imgTargetBG, imgLine_U, imgLine_D, optional(objEffect), tmpValTarget,
         tmpTxtlevel)

namespace {

constexpr Color of255(int r, int g, int b) {
    return {static_cast<float>(r) / 255, static_cast<float>(g) / 255, static_cast<float>(b) / 255, 1};
}

// The colours of steps whose reward was taken, and those of all others.
struct Colors {
    Color line, board, value, text, target;
};
constexpr Colors taken{of255(255, 204, 51), of255(204, 255, 255), of255(255, 255, 255), of255(255, 204, 102),
                       of255(229, 179, 64)};
constexpr Colors other{of255(51, 102, 102), of255(255, 255, 255), of255(102, 163, 163), of255(102, 143, 102),
                       of255(11, 163, 163)};

void paint(Graphic* part, const Color& color) {
    if (part) part->color = color;
}

} // namespace

void EventAchievementRewardListItem::show(EventDataInfo& event, const EventDataSchema& row, int32_t step) {
    // A step without rewards returns here, so the row keeps whatever it showed before.
    const auto units = event.GetRewardItems(step, EventDataInfo::IncludeRewardType::None);
    if (units.empty()) return;
    // The first unit stands for the whole step: its condition, task type and progress position are
    // the ones used below.
    const EventRewardItemUnit& first = *units.front();
    GUIHelper::setText(tmpValTarget, EventDataManager::ConvertProgressUnitString(first.condition,
                                                                                 first.achievementTaskType));
    GUIHelper::setText(tmpTxtlevel, textOf("eventdata", "step", {step}));
    showThings(event, step);

    // All steps up to rewardedDay count as taken: with 3, steps 1 to 3 are taken and 4 is not.
    const bool isTaken = row.rewardedDay >= step;
    const bool isDue = !isTaken && row.getProgressByPos(first.pos) >= first.condition;
    // A taken step can't be due, so exactly one of these three is active.
    EngineHelper::setActive(objReward, isDue);
    EngineHelper::setActive(objRewardNot, !isDue && !isTaken);
    EngineHelper::setActive(objComplete, isTaken);
    EngineHelper::setActive(objEffect, isDue);
    // Id and step are captured by value, since the click comes after this call has returned.
    onClick(objReward, [id = event.eventId, step] { takeEventReward(id, step); });

    const Colors& colors = isTaken ? taken : other;
    paint(imgRewardBoardBG, colors.board);
    paint(imgTargetBG, colors.target);
    paint(tmpValTarget, colors.value);
    paint(tmpTxtlevel, colors.text);
    // The line that leads to the step at which the player works is lit, too.
    const auto due = EventDataManager::Instance->getAchievementRewardAbleUnit(&row);
    const auto& steps = event.getRewardStepKeys();
    // The first step beyond both the last due and the last taken one; the steps must be in
    // ascending order. With steps 1 to 4, rewardedDay 1 and 2 due, that is 3: its upper line is
    // lit and its lower one is not.
    const auto next = std::ranges::upper_bound(steps, std::max(due.getRewardAbleLastStep(), row.rewardedDay));
    const bool isReached = isTaken || isDue, isNext = next != steps.end() && *next == step;
    paint(imgLine_U, isReached || isNext ? taken.line : other.line);
    paint(imgLine_D, isReached ? taken.line : other.line);
    // No line leads on from the last step.
    EngineHelper::setActive(imgLine_D, step < event.GetMaxRewardNum());
}

void EventAchievementRewardListItem::showThings(EventDataInfo& event, int32_t step) {
    EventDataInfo::Units units = event.GetRewardItems(step, EventDataInfo::IncludeRewardType::None);
    // Pads with null units up to four, which the callback below shows as empty places; a longer
    // list keeps its length.
    if (units.size() < MaxSlotCount) units.resize(MaxSlotCount); // the others are empty places
    itemGrid->SetData<ItemIconWidget>(units, [](const auto& unit, ItemIconWidget& icon) {
        const bool isShown =
            unit && unit->rewardItem && MailRewardItemDescTool::SetIcon(*unit->rewardItem, &icon);
        if (!isShown) icon.Clear(ItemIconWidget::State::Empty1);
    });
}

} // namespace game
