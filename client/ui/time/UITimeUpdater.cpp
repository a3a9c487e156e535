/*
 * Keeps times on labels current through a component on the label's object that repeats a stored
 * function each second. The setters for times differ in format and flags and meet in doSetUpdater,
 * which makes such a function from a Text; SetCustomUpdater takes a ready one. Both go to install,
 * which replaces what the label had and starts the routine, or runs the function just once when
 * the component is not running. onEnable then starts the routine later.
 */
#include "client/ui/time/UITimeUpdater.h"

#include "core/time/TimeUtil.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(UITimeUpdater, Component)

static const TimeStringUtil::FmtStr& formats = TimeStringUtil::fmtStr;

// --- What labels show ---

void UITimeUpdater::SetRemainTime(Label* label, uint32_t nextTime, bool shorten, bool parenthesis) {
    doSetUpdater(label, {formats.remain, nextTime, shorten, false, parenthesis});
}
void UITimeUpdater::SetRemainTimePlane(Label* label, uint32_t nextTime, bool shorten,
                                       const std::string& emptyString) {
    doSetUpdater(label, {formats.plain, nextTime, shorten, false, false, emptyString});
}
void UITimeUpdater::SetRemainTimeToEnd(Label* label, uint32_t nextTime, bool shorten, bool parenthesis) {
    doSetUpdater(label, {formats.remainToEnd, nextTime, shorten, false, parenthesis});
}
void UITimeUpdater::SetRefreshMsg(Label* label, uint32_t lastTime, bool shorten) {
    doSetUpdater(label, {formats.remain, lastTime, shorten});
}
void UITimeUpdater::SetBeforeEntryTime(Label* label, uint32_t nextTime, bool shorten) {
    doSetUpdater(label, {formats.before, nextTime, shorten});
}
void UITimeUpdater::SetDeadlineTime(Label* label, uint32_t nextTime, bool shorten) {
    doSetUpdater(label, {formats.deadline, nextTime, shorten});
}
void UITimeUpdater::SetItemExpireTime(Label* label, uint32_t expireTime, bool isPeriod, bool shorten,
                                      const std::string& emptyString) {
    const auto& fmt = isPeriod ? formats.remainToExpirePeriod : formats.remainToExpireTemp;
    doSetUpdater(label, {fmt, expireTime, shorten, false, false, emptyString});
}

void UITimeUpdater::SetBeforeEntryTime(Label* label, const PeriodOfDay* inPeriod, int32_t minsToStart,
                                       int32_t minsToEnd, bool shorten) {
    // Moment and format have to follow the same test: with inPeriod the text counts to the end,
    // without it to the start.
    const uint32_t moment = TimeUtil::GetCurrentUSec() + (inPeriod ? minsToEnd : minsToStart);
    doSetUpdater(label, {inPeriod ? formats.remainToEnd : formats.before, moment, shorten});
}
void UITimeUpdater::SetContentTime(Label* label, const PeriodOfDay* inPeriod, int32_t minsToStart,
                                   int32_t minsToEnd, bool shorten) {
    const uint32_t moment = TimeUtil::GetCurrentUSec() + (inPeriod ? minsToEnd : minsToStart);
    // Differs from SetBeforeEntryTime only in the format used outside a period.
    doSetUpdater(label, {inPeriod ? formats.remainToEnd : formats.remainToStart, moment, shorten});
}

void UITimeUpdater::SetElapsedTime(Label* label, uint32_t lastTime, bool shorten) {
    // The last flag makes the time count from lastTime on instead of down to it.
    doSetUpdater(label, {formats.elapsed, lastTime, shorten, true});
}
void UITimeUpdater::SetElapsedTimeForChat(Label* label, uint32_t lastTime) {
    SetElapsedTime(label, lastTime, true);
}

// --- Keeping it up to date ---

void UITimeUpdater::doSetUpdater(Label* label, const Text& text) {
    if (!label) return;
    // A basis of 0 stands for no time. The old updater has to stop, or it would soon write over
    // emptyString.
    if (text.basisTime == 0) {
        Stop(label);
        return label->setText(text.emptyString);
    }
    // Captures a copy of text, since the setters pass a temporary that is gone by the next update.
    // The label is held as a Ref and tested each time, as it may go away in between.
    install(*label, [label = Ref(label), text] {
        if (!label) return;
        const std::string time =
            text.elapsed ? TimeStringUtil::GetElapsedTimeString(text.basisTime, text.fmt, text.shorten)
                         : TimeStringUtil::GetRemainTimeString(text.basisTime, text.fmt, text.shorten);
        label->setText(text.parenthesis ? "(" + time + ")" : time);
    });
}

void UITimeUpdater::SetCustomUpdater(Label* label, std::function<void()> setter) {
    if (label) install(*label, std::move(setter));
}

void UITimeUpdater::install(Label& label, std::function<void()> update) {
    auto* updater = label.object()->get<UITimeUpdater>();
    if (!updater) updater = label.object()->add<UITimeUpdater>();
    // The old routine ends before its function is exchanged, so the two never write to the label
    // in turns.
    updater->running_.stop();
    updater->update_ = std::move(update);
    if (updater->running()) {
        updater->onEnable();
    } else if (const auto once = updater->update_) {
        once(); // it goes on when the label is shown
    }
}

void UITimeUpdater::onEnable() {
    // Whether install or the engine calls this, stopping first leaves one routine at most. A
    // component that has no function yet starts none.
    running_.stop();
    if (update_) running_ = start(updating());
}

// The update may install another one or remove the label.
Routine UITimeUpdater::updating() {
    for (;;) {
        // A copy, because assigning to update_ during the call would destroy the function that is
        // running.
        const auto update = update_;
        update();
        co_await seconds(1);
    }
}

void UITimeUpdater::Stop(Label* label) {
    auto* updater = label ? label->object()->get<UITimeUpdater>() : nullptr;
    if (!updater) return;
    updater->running_.stop();
    // Stopping the routine is not enough: with a function left, onEnable would start it again when
    // the label is next shown.
    updater->update_ = nullptr;
}

void UITimeUpdater::Clear(Label* label) {
    if (!label) return;
    label->setText("");
    Stop(label);
}

} // namespace game
