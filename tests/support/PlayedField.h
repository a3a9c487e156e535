#pragma once

#include <memory>

#include "battle/monsters/Monster.h"
#include "client/battle/view/WorldProxy.h"
#include "client/hud/MainUI.h"
#include "client/net/session/CurrentBattle.h"
#include "tests/support/TestClient.h"
#include "tests/support/TestPlayer.h"

namespace game {

// A player in a field, with all that the client shows of it, but no window. He plays by stick, keys and
// buttons against the sample game's server, as fast as the machine can:
//
//     PlayedField play("WolfMeadow");
//     play.fight();
//     EXPECT_TRUE(play.client.until([&] { return play.hero().IsDead(); }, 200));
//     EXPECT_EQ(play.difference(), "");
class PlayedField {
public:
    explicit PlayedField(const char* field, const char* race = "Crusader", int32_t level = 1);
    ~PlayedField();
    void travel(const char* field);        // all is there when it returns
    void arrive(const std::string& field); // he is on his way: the same

    TestClient client;
    TestGame game;

private:
    void signIn();
    struct Modules {
        Modules();
        ~Modules();
    } modules_;

public:
    TestPlayer player;

    WorldProxy& world() const { return *WorldProxy::instance(); }
    Monster& hero() const { return *CurrentBattle::hero(); }
    Monster& there(); // the same unit at the server
    MainUI& ui() const { return *dynamic_cast<MainUI*>(IBattleUI::instance.get()); }
    HeroControlWidget& control() const { return *ui().heroControlWidget(); }
    Combatant* nearest(const char* race) const; // alive, null for none
    void keepPeace();                           // from now on monsters stand still

    void holdStick(Vector2 towards); // x to the right, y up, at most 1 long
    void releaseStick();
    void fight();                      // auto battle all over the field: he chooses it in its window
    void walkTo(const Vector3& place); // as a quest would send him; it waits until he is there

    // What the client has otherwise than the server once both are at rest: see BattleDifference.h.
    std::string difference();
    // The farthest that any view is from its unit, in metres.
    float lag() const;
};

} // namespace game
