/*
 * Runs a label's number from start to end in a routine that BeginCounting starts. After the delay,
 * count changes the number in each frame, or leaves that to countInSteps if an interval is set.
 * Both write through Set, which skips a number already shown. At last the exact end is set and
 * IsDone becomes true.
 */
#include "client/widgets/labels/CountingWidget.h"

#include <algorithm>

#include "core/text/Format.h"
#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(CountingWidget, Component, tmp_labelNumber, useSign, poppingEffectScale, delay, interval)

void CountingWidget::Set(int32_t val, bool playEffect) {
    if (val == curNumber_) return;
    tmp_labelNumber->setText(format(useSign && val >= 1 ? "+{0}" : "{0}", val));
    if (playEffect && poppingEffectScale != 1)
        tmp_labelNumber->object()->setLocalScale(initialScale_ * poppingEffectScale);
    curNumber_ = val;
}

void CountingWidget::BeginCounting(int32_t start, int32_t end, float duration) {
    // Makes Set write the start even if that number is already shown.
    curNumber_ = std::numeric_limits<int32_t>::min();
    isDone_ = false;
    Set(start, false);
    counting_.stop();
    counting_ = startForLife(count(start, end, duration));
}

Routine CountingWidget::count(int32_t start, int32_t end, float duration) {
    if (delay > 0) co_await seconds(delay);
    if (start == end) {
        co_await seconds(duration / 4);
    } else if (interval > 0 && duration > 0) {
        co_await countInSteps(start, end, duration);
    } else {
        for (float elapsed = 0; elapsed < duration; co_await nextFrame()) {
            // Subtracted as floats, because the difference of two int32_t values may not fit into
            // one.
            const float way = static_cast<float>(end) - static_cast<float>(start);
            Set(static_cast<int32_t>(start + double{way * (elapsed / duration)}), true);
            elapsed += FrameLoop::deltaTime();
        }
    }
    Set(end, false);
    isDone_ = true;
}

Routine CountingWidget::countInSteps(int32_t start, int32_t end, float duration) {
    const int64_t way = int64_t{end} - start;
    const auto wanted = static_cast<int64_t>(interval * static_cast<float>(way) / duration);
    // At least 1 in size, or the loop would never advance. From 0 to 10 in 1.5 seconds with
    // interval 0.5, the step is 3 and 3, 6, 9, 10 are shown: the bound lets one step overshoot,
    // and the value is clamped to the end.
    const int64_t step = way > 0 ? std::max<int64_t>(wanted, 1) : std::min<int64_t>(wanted, -1);
    for (int64_t done = step; way > 0 ? done < way + step : done > way + step; done += step) {
        const int64_t value =
            way > 0 ? std::min<int64_t>(start + done, end) : std::max<int64_t>(start + done, end);
        Set(static_cast<int32_t>(value), true);
        co_await seconds(interval);
    }
}

} // namespace game
