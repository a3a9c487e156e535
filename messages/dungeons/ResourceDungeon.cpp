/*
 * Turns the resource dungeon's notices into one-line texts, filling numbered placeholders from
 * their fields. The methods are const and leave the notice unchanged.
 */
#include "messages/dungeons/ResourceDungeon.h"

#include "core/text/Format.h"

namespace game::NetMsg {

std::string ResourceDungeon_AcquisitionNotify::ToString() const {
    // With 3 gathered of 10 this gives "Acquisition notify: currentCount=3, MaxCount=10".
    return format("Acquisition notify: currentCount={0}, MaxCount={1}", acquisitionCurrentCount,
                  acquisitionMaxCount);
}

std::string ResourceDungeon_AcquisitionDailyReset::ToString() const {
    return format("Acquisition daily reset: currentCount={0}, MaxCount={1}", acquisitionCurrentCount,
                  acquisitionMaxCount);
}

std::string ResourceDungeon_AcquireDenialNotify::ToString() const {
    return format("Acquire denial: amount={0}", amount);
}

std::string ResourceDungeon_Alarm_TimeLeft::ToString() const {
    return format("timeLeft={0}, message={1}", timeLeft, message);
}

std::string ResourceDungeon_Alarm_KickOut::ToString() const {
    // The message is a text key and is printed as it stands, so an untouched notice gives
    // "message=Alarm_KickOut", not the wording a player would read.
    return format("message={0}", message);
}

} // namespace game::NetMsg
