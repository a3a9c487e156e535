#pragma once

#include <cstdint>
#include <functional>
#include <vector>

#include "core/generic/Enum.h"

namespace game {

class NotifierWidget;
class TeamInfo;

// What the badges on buttons and tabs are about. Some have no source: their widgets count for themselves.
GAME_ENUM(NotifyType, EventData, Chat, Whisper, Collection, Craft, Achievement, Mission, Mail, IngamePush,
          Skill, Job = 11, Mastery, Pet, Vehicle, Combine, EventAchievement, EventPremiumPass, Warehouse,
          Fieldguide, FamilyChat, PurchaseInfo, BrekStone)

// Counts what waits for the player in one place. Whoever knows the place has one, and no list names it:
//
//     const Notifier MailNotifier(NotifyType::Mail, [](const TeamInfo&) { return MailStock::mailCount(); });
class Notifier {
public:
    inline static uint64_t teamId = 0; // the character that plays, or played last

    // It counts for the character that plays; without one nothing waits.
    Notifier(NotifyType type, std::function<int32_t(const TeamInfo& mine)> check);
    Notifier(const Notifier&) = delete;
    Notifier& operator=(const Notifier&) = delete;
    ~Notifier();

    void Check() const;
    int32_t Count() const { return cached_; } // when it was last checked

private:
    const NotifyType type_;
    const std::function<int32_t(const TeamInfo&)> check_;
    mutable int32_t cached_ = 0;
};

// Keeps the badges right at little cost: features tell what has changed, whenever they like, and once a frame
// each source of it counts anew and each badge that shows it is drawn anew.
namespace NotifierManager {

void Notify(NotifyType type);
void CheckAll(); // of all types that have a source
void Update();   // what was notified since. One that fails is logged, and all others go on

// The number that a badge for these types shows: that of the first one with anything. 0 without a character.
int32_t check(const std::vector<NotifyType>& types);

void RegisterWidget(NotifyType type, NotifierWidget& widget); // until it is destroyed

} // namespace NotifierManager

} // namespace game
