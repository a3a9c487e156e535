#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "battle/skills/SkillTarget.h"
#include "client/battle/view/UnitLink.h"
#include "client/tools/sandbox/TestKeyHandler.h"
#include "engine/objects/Component.h"

namespace game {

// Lets developers play a battle by keys. It reads them only in the sandbox of a development run; its handlers
// hear of taps on units in every battle. There is one from the first init to the end of the battle.
class TestController : public Component {
public:
    static void init(std::shared_ptr<TestKeyHandler> keyHandler);
    // The player's own unit is there. What its keys do takes the place of what those of the last one did.
    static void onHeroEntered(const Monster& hero);
    static void destroy();
    static TestController* instance() { return instance_; }
    void AddKeyHandler(std::shared_ptr<TestKeyHandler> keyHandler) {
        keyHandlers_.push_back(std::move(keyHandler));
    }

    // Whether a handler has dealt with the tap.
    static bool OnMonsterPicked(Monster& monster);

    // Uses the skill on the target that it finds by itself. The unit walks there first when that is too far
    // away.
    static void useSkill(Monster& monster, int32_t skillType);
    // Uses the skill once the unit is free.
    static void setSkillReserved(Monster& monster, int32_t skillType, const SkillTarget& target,
                                 int32_t skillRunId);

    void onCreate() override;
    int frameOrder() const override; // before players' keys
    void onFrame() override;

private:
    struct SkillReserved {
        UnitLink monster;
        int32_t skillType;
        SkillTarget target;
        int32_t skillRunId;
    };
    static TestController& need();
    void useReserved();

    std::shared_ptr<TestKeyHandler> heroHandler_; // one of the next
    std::vector<std::shared_ptr<TestKeyHandler>> keyHandlers_;
    std::vector<SkillReserved> skillReserveds_; // of this battle only
    inline static Ref<TestController> instance_;
};

} // namespace game
