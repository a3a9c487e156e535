#pragma once

#include <memory>
#include <vector>

#include "client/battle/view/UnitLink.h"
#include "client/tools/sandbox/TestKeyHandler.h"

namespace game {

// The keys of a developer who plays. 2 kills the second team, [ and ] change the battle's pace and space
// stops it, U and Y move the clock by a tenth of a second, I keeps everybody's health, E hides effects, and
// Z, X, C and V are the hero's first four skills.
class TestKeyHandler_Normal : public TestKeyHandler {
public:
    static std::shared_ptr<TestKeyHandler> CreateInstance() {
        return std::make_shared<TestKeyHandler_Normal>();
    }
    void Update() override;

protected:
    virtual Monster* actor(); // whose skills they are, or none
};

// The same in the sandbox, with the skills of whoever was tapped last; at first the hero's.
class TestKeyHandler_TestGame : public TestKeyHandler_Normal {
public:
    static std::shared_ptr<TestKeyHandler> CreateInstance() {
        return std::make_shared<TestKeyHandler_TestGame>();
    }
    bool OnMonsterPicked(Monster& monster) override;

protected:
    Monster* actor() override;

private:
    UnitLink selected_;
};

// The keys of a player who only watches: taps, the digits, [ and ] choose whom the camera follows.
class TestKeyHandler_Observer : public TestKeyHandler {
public:
    static std::shared_ptr<TestKeyHandler> CreateInstance();
    bool OnMonsterPicked(Monster& monster) override;

private:
    static std::vector<Combatant*> targets();
    static void select(std::size_t number); // from 0; nothing beyond the last
    static void step(bool forward);         // from the last to the first and back
};

// News of a team arena, as if the server had told them: 1 for a kill, 2 for a tower.
class TestKeyHandler_MobaTest : public TestKeyHandler {
public:
    static std::shared_ptr<TestKeyHandler> CreateInstance() {
        return std::make_shared<TestKeyHandler_MobaTest>();
    }
    void Update() override;
};

} // namespace game
