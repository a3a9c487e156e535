#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "core/time/TimeStringUtil.h"
#include "engine/objects/SceneObject.h"
#include "engine/ui/Label.h"

namespace game {

class PeriodOfDay;

// Keeps the time that a label shows up to date, once a second of game time, until it shows something else or
// is gone. A moment of 0 is none: the label then says "-" or what is given for that. Without a label nothing
// happens.
//
//     UITimeUpdater::SetRemainTime(endLabel, offer.endTime, true, false);
class UITimeUpdater : public Component {
public:
    // --- "1D 2H" up to a moment; empty once it has come. `shorten` leaves the largest unit ---
    static void SetRemainTime(Label* label, uint32_t nextTime, bool shorten, bool parenthesis);
    static void SetRemainTimePlane(Label* label, uint32_t nextTime, bool shorten,
                                   const std::string& emptyString);
    static void SetRemainTimeToEnd(Label* label, uint32_t nextTime, bool shorten, bool parenthesis);
    static void SetRefreshMsg(Label* label, uint32_t lastTime, bool shorten);
    static void SetBeforeEntryTime(Label* label, uint32_t nextTime, bool shorten);
    static void SetDeadlineTime(Label* label, uint32_t nextTime, bool shorten);
    static void SetItemExpireTime(Label* label, uint32_t expireTime, bool isPeriod, bool shorten,
                                  const std::string& emptyString);
    // To the end of the present period or, without one, to the start of the next: seconds from now.
    static void SetBeforeEntryTime(Label* label, const PeriodOfDay* inPeriod, int32_t minsToStart,
                                   int32_t minsToEnd, bool shorten);
    static void SetContentTime(Label* label, const PeriodOfDay* inPeriod, int32_t minsToStart,
                               int32_t minsToEnd, bool shorten);

    // --- Since a moment ---
    static void SetElapsedTime(Label* label, uint32_t lastTime, bool shorten);
    static void SetElapsedTimeForChat(Label* label, uint32_t lastTime);

    // Calls it now and once a second.
    static void SetCustomUpdater(Label* label, std::function<void()> setter);

    static void Stop(Label* label); // the label keeps its text
    static void Clear(Label* label);

    void onEnable() override;
    COMPONENT

private:
    // What a label shows.
    struct Text {
        const TimeStringUtil::FmtStrSet& fmt; // it follows a change of language
        uint32_t basisTime;
        bool shorten;
        bool elapsed = false;
        bool parenthesis = false;
        std::string emptyString = "-";
    };
    static void doSetUpdater(Label* label, const Text& text);
    static void install(Label& label, std::function<void()> update);
    Routine updating();

    std::function<void()> update_;
    Running running_;
};

} // namespace game
