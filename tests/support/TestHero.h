#pragma once

#include <memory>

#include "battle/skills/SkillTarget.h"
#include "tests/support/TestPlayer.h"
#include "tests/support/battle/ClientBattle.h"

namespace game {

class Cmd;

// A player whose character fights, by the client's own battle without views. It predicts, and asks the
// server, as the client does.
class TestHero : public TestPlayer {
public:
    TestHero(TestGame& game, const std::string& name, const char* race, int32_t level = 1,
             uint64_t account = 0);
    ~TestHero();

    std::unique_ptr<ClientBattle> battle;
    Monster* unit() const { return battle->hero(); }
    Monster* nearest(const char* race) const; // alive, null for none

    void select(uint64_t teamId) override;
    void travel(const char* field);
    // So many seconds, or until it is true.
    static bool play(const std::function<bool()>& until, float seconds);
    static void wait(float seconds) {
        play([] { return false; }, seconds);
    }
    // Always the nearest enemy, until one side is dead or the time is over.
    void fight(float seconds);
    void attack(Monster& enemy); // one step towards that
    void walkTo(const SkillTarget& target, float dist);
    void stop(); // where its client has it
    void use(int32_t skillType, const SkillTarget& target);

    // Messages of that class do not reach its battle; null for none.
    const std::type_info* deafTo = nullptr;
    void OnMsg(const NetMsgResult& message) override;

private:
    void order(std::shared_ptr<Cmd> cmd);

    int32_t runs_ = 0;
    int frames_ = 0;
};

} // namespace game
