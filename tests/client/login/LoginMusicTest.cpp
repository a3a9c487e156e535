/*
 * Switches the title music on and off and listens to what sounds. The player's setting and the
 * muting by the scene are separate, so the music returns when the scene's muting ends.
 */
#include "client/app/sound/SoundPlayer.h"
#include "client/app/storage/ClientSaveData.h"
#include "engine/audio/AudioSource.h"
#include "tests/support/login/TitleScreen.h"

namespace game {
namespace {

std::string heard() {
    for (const auto* each : SoundPlayer::Instance->object()->allInTree<AudioSource>()) {
        // Of the sources in the tree, the first that plays, is not muted and has priority 0 counts
        // as the music.
        if (each->playing() && !each->mute && each->priority == 0) return each->played()->name();
    }
    return "";
}

TEST(LoginMusic, IsThereForThoseWhoWantIt) {
    TitleScreen title;
    ClientSaveData::LoginBgm.set(false);
    title.begin();
    ASSERT_TRUE(title.comes("Btn_SelectLogin"));
    EXPECT_EQ(heard(), "");
    title.press("bgm2");
    EXPECT_EQ(heard(), "title") << "at once";
    title.press("bgm2");
    EXPECT_EQ(heard(), "");
    EXPECT_FALSE(ClientSaveData::LoginBgm.get());
    title.press("bgm2");
    LoginScene::instance()->SetMuteBGM(true);
    EXPECT_EQ(heard(), "") << "a game has its own music";
    LoginScene::instance()->SetMuteBGM(false);
    EXPECT_EQ(heard(), "title");
    LoginScene::instance()->resetPlayBgmTrack();
    EXPECT_EQ(heard(), "field") << "for a download";
}

} // namespace
} // namespace game
