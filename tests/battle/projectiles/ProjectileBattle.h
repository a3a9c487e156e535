/*
 * Common ground for the projectile tests: it sets up a shooter, a target and the data of a
 * projectile, and records what the world reports. A test changes the data, calls shoot, which
 * makes, initialises and fires a projectile, and passes it to fly, which advances it step by step.
 * The listener registered with the world collects the events as texts, and fly puts the time in
 * front of each.
 */
#pragma once

#include "battle/projectiles/Projectile.h"
#include "battle/world/ClientMonsterList.h"
#include "data/skills/projectiles/ProjectileTable.h"
#include "tests/battle/skills/SkillBattle.h"

namespace game {

// The wolf stands at the origin and faces z. It shoots at the bear, 8 m before it, at 8 m/s.
class ProjectileBattle : public SkillBattle {
protected:
    ProjectileBattle() {
        battle.world.setMonsterList(std::make_shared<ClientMonsterList>(battle.world));
        battle.world.events.addEventCallback(heard);
        bear.setPos({0, 0, 8});
        data.name = "Arrow";
        data._speed = 8;
        data.movePath.moveType = MovePath::MoveType::Direct;
    }

    ProjectileKinds::ExtData* become(std::string_view name) {
        // The old extension has to go before a new one takes its place. References that an earlier
        // call of kind returned are invalid from here on.
        ProjectileKinds::Factory::destroy(data);
        return ProjectileKinds::Factory::create(data, name);
    }
    template <class Ext>
    Ext& kind() {
        // A temporary gives the name, and the cast relies on the factory making exactly this type
        // for it. Each call starts again from the default values, so repeat it to reset a kind.
        return static_cast<Ext&>(*become(Ext().GetTypeName()));
    }

    Monster& enemyAt(const Vector3& pos) {
        Monster& unit = battle.add(Uid::AI, "", 1, 1);
        // Health is set after the preparation, and the place last. The battle owns the unit.
        prepare(unit);
        unit.setCurHp(1000);
        unit.setPos(pos);
        return unit;
    }

    // Neither initialised nor fired: good for reading bytes into, or for a test that calls init
    // itself.
    std::shared_ptr<Projectile> make() { return ProjectileTable::create(data, wolf, skill, firedata); }
    std::shared_ptr<Projectile> shoot(const SkillTarget& target) {
        auto projectile = make();
        projectile->init(target, 1, 0, 0);
        projectile->Fire();
        return projectile;
    }
    std::shared_ptr<Projectile> shoot() { return shoot(SkillTarget(bear)); }

    // Until it ends or so many seconds have passed, in steps of an eighth. Gives what it hit and told, each
    // with its time: units by their place.
    std::vector<std::string> fly(Projectile& projectile, float seconds = 20) {
        std::vector<std::string> course;
        // The clock starts at zero in each call, not with the projectile. An eighth is exact in
        // binary, so the sums stay exact and the times print as "0.375".
        for (float time = 0.125f; time <= seconds && !projectile.isDone(); time += 0.125f) {
            // Clearing before each step keeps out what was told while shooting, such as the first
            // start.
            heard->events.clear();
            projectile.advance(0.125f);
            for (const std::string& event : heard->events) course.push_back(toText(time) + " " + event);
        }
        return course;
    }

    struct Heard : IWorldEventCallback {
        // Height is left out: a unit at 4, 0, 8 reads "4,8".
        static std::string at(const Vector3& pos) { return format("{0},{1}", pos.x, pos.z); }
        void onExecuteOperationByProjectile(const SkillOperation&, Monster& self, const SkillTarget& target,
                                            Projectile&) override {
            const char* const what = target.hasMonster() ? "hits" : "hits ground";
            events.push_back(format("{0} {1}", what, at(target.getPos(self.world))));
        }
        void onProjectileFired(Projectile& projectile) override { tell("fired", projectile); }
        void onProjectileDestroyed(Projectile& projectile, bool hit) override {
            tell(hit ? "ended" : "dropped", projectile);
        }
        void onProjectileEvent(Projectile&, std::string_view evt, const ProjectileEventArg& arg) override {
            // The argument holds either a unit or a place; a unit is told by where it stands at
            // that moment.
            const auto* const unit = std::get_if<Monster*>(&arg);
            events.push_back(format("{0} {1}", evt, at(unit ? (*unit)->getPos() : std::get<Vector3>(arg))));
        }
        void tell(const char* what, Projectile& projectile) {
            events.push_back(format("{0} {1}", what, projectile.timingNum()));
        }
        std::vector<std::string> events;
    };

    ProjectileData data;
    SkillProjectileFireData firedata;
    const std::shared_ptr<Heard> heard = std::make_shared<Heard>();
};

} // namespace game
