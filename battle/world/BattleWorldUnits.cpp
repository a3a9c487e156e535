// The units of BattleWorld.
#include "battle/monsters/Monster.h"
#include "battle/projectiles/Projectile.h"
#include "battle/skills/SkillManager.h"
#include "battle/world/BattleWorld.h"
#include "data/combat/DamageInfo.h"

namespace game {

std::shared_ptr<MonsterLink> BattleWorld::findMonsterLink(uint64_t uid) const {
    Monster* const monster = findMonster(uid);
    return monster ? monster->getLink() : nullptr;
}

// Walks in the order of uids, so of several that pass the lowest uid wins: with bosses 7 and 12,
// findBoss gives 7.
template <class Wanted>
Monster* BattleWorld::firstMonster(Wanted wanted) const {
    for (Entity& entity : entities_) {
        Monster* const monster = entity.asMonster();
        if (monster && wanted(*monster)) return monster;
    }
    return nullptr;
}

Monster* BattleWorld::findBoss() const {
    return firstMonster([](const Monster& monster) { return monster.boss(); });
}

Monster* BattleWorld::findMyPet(uint64_t owner) const {
    return firstMonster(
        [&](const Monster& monster) { return monster.isPet() && monster.ownerId() == owner; });
}

bool BattleWorld::isAlive(const Monster& monster) const {
    // Looks the unit up by uid, so one that is not in the world counts as dead, and after a
    // replacement the newcomer answers for it.
    const Monster* const found = findMonster(monster.getUid());
    return found && !found->IsDead();
}

bool BattleWorld::isAlive(const Projectile& projectile) const {
    const Monster& shooter = projectile.getShooter();
    return isAlive(shooter) && shooter.skillMgr->isProjectileAlive(projectile);
}

bool BattleWorld::isAllDead(int32_t teamFlag) const {
    // It is enough that no unit counts: a team with one dead unit and two living pets is all dead,
    // and so is a team with nobody.
    return !firstMonster([&](const Monster& monster) {
        return monster.teamFlag == teamFlag && !monster.IsDead() && !monster.isPet() &&
               !monster.isDynamicSpawn();
    });
}

std::shared_ptr<Monster> BattleWorld::createMonster(const std::shared_ptr<MonsterInfo>& info,
                                                    int32_t teamFlag, const Vector3& pos, float rot,
                                                    Monster* owner) {
    auto monster = std::make_shared<Monster>(*this);
    // The owner is set before init and the proxy is made after it, so init can already ask for the
    // owner and the proxy meets a unit that is filled in.
    monster->setOwner(owner);
    monster->init(info, teamFlag, pos, rot);
    events.createMonsterProxy(*monster);
    return monster;
}

std::shared_ptr<Monster> BattleWorld::createMonster(const Monster& created, const Vector3& pos, float rot) {
    auto monster = std::make_shared<Monster>(*this);
    monster->init(created, pos, rot);
    events.createMonsterProxy(*monster);
    return monster;
}

void BattleWorld::onDead(Monster& monster) {
    // Grid and unit both let go of the collider, so adding the unit again registers none, and a
    // second call ends here.
    if (!monster.collider()) return;
    removeDynamicCollider(monster.getUid());
    monster.clearCollider();
}

void BattleWorld::deadFromServer(Monster& monster, bool /*blowaway*/, bool immidiately) {
    if (immidiately) {
        // More than is left: with 250 from getCurHp the damage is 260.
        DamageInfo deadly(AttributeType::System, monster.getCurHp() + 10, false, false);
        deadly.targetIsDead = true;
        monster.takeDamage(nullptr, deadly, false, true);
    }
    monster.setServerDead();
    if (!monster.isPlayer()) monster.setSpawnKeepDuration(monster.isPet() ? 1 : 5);
}

} // namespace game
