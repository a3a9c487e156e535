#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "core/generic/Enum.h"

namespace game {

class WidgetBase;

// What the badges on buttons and tabs are about. Some have no source: their widgets count for themselves.
GAME_ENUM(NotifyType, EventData, Chat, Whisper, Collection, Craft, Achievement, Mission, Mail, IngamePush,
          Skill, Job = 11, Mastery, Pet, Vehicle, Combine, EventAchievement, EventPremiumPass, Warehouse,
          Fieldguide, FamilyChat, PurchaseInfo, BrekStone)

// Counts what waits for the player in one place.
class Notifier {
public:
    inline static uint64_t teamId = 0; // the character that plays, or played last

    virtual ~Notifier() = default;
    void Check() { cached_ = check(); }
    int32_t Count() const { return cached_; } // when it was last checked

protected:
    virtual int32_t check() = 0;

private:
    int32_t cached_ = 0;
};

// Keeps the badges right at little cost: features tell what has changed, whenever they like, and once a frame
// each source of it counts anew and each widget that shows it is drawn anew.
namespace NotifierManager {

void Notify(NotifyType type);
void CheckAll(); // of all types that have a source
void Update();   // what was notified since

// The number that a badge for these types shows: that of the first one with anything. 0 without a character.
int32_t check(const std::vector<NotifyType>& types);

void RegisterSource(NotifyType type, std::unique_ptr<Notifier> notifier);
void RegisterWidget(NotifyType type, WidgetBase* widget);
void Clear(); // forgets sources and widgets

} // namespace NotifierManager

} // namespace game
