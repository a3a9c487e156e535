#pragma once

#include <string>

#include "engine/objects/SceneObject.h"

namespace game {

class Combatant;
class CombatantChatData;

// Lets a monster mutter while it stands about, and cry out when it dies.
class CombatantChatBalloonTrigger : public Component {
public:
    // Adds one where the unit's race has something to say. Call it again when the unit has become somebody
    // else.
    static void AddTo(Combatant& combatant);
    void onDead();
    const CombatantChatData* data() const; // none for who is mute, and while the texts are loaded
    // What a race says: "Wolf_Grey@Winter" as itself, else as "Wolf_Grey", else as "Wolf". None when it is
    // mute.
    static const CombatantChatData* findChat(std::string race);

    void onStart() override;
    COMPONENT

private:
    Routine idle();
    void say(const std::string& text) const;

    Ref<Combatant> combatant_;
    std::string key_; // of its texts, which another language replaces
};

} // namespace game
