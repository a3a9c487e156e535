/*
 * Gathers the names of all clips heard while the hero stands, walks and fights. The set only
 * grows, so the absence of a clip can be checked only before its first cause, as with the steps
 * before the stick is held.
 */
#include <set>

#include "client/app/sound/AudioListenerManager.h"
#include "client/app/sound/SoundPlayer.h"
#include "client/battle/view/Combatant.h"
#include "tests/support/PlayedField.h"

namespace game {
namespace {

TEST(BattleSounds, AFieldHasMusicStepsAndBlows) {
    PlayedField play("WolfMeadow");
    std::set<std::string> heard;
    const auto listen = [&] {
        play.client.frames(1);
        for (const auto* each : SoundPlayer::Instance->object()->allInTree<AudioSource>()) {
            if (each->playing()) heard.insert(each->played()->name());
        }
    };
    listen();
    EXPECT_TRUE(heard.contains("field")) << "the field's music";
    EXPECT_FALSE(heard.contains("plate"));

    play.holdStick({0, 1});
    // Listens after every single frame, since a step may be over before sixty have passed.
    for (int i = 0; i < 60; ++i) listen();
    play.releaseStick();
    listen();
    EXPECT_TRUE(heard.contains("plate")) << "the hero's steps";
    EXPECT_EQ(AudioListenerManager::Instance->GetDistance(play.world().findCombatant(play.hero())->getPos()),
              0);

    play.fight();
    const auto hasStruck = [&] {
        listen();
        return heard.contains("slash");
    };
    EXPECT_TRUE(play.client.until(hasStruck, 60));
}

} // namespace
} // namespace game
