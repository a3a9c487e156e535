/*
 * Moves the view of a projectile and carries its effects. createProjectile picks the template and
 * init puts the view at its start, where it waits until onFired sets both ends of the path. From
 * then on onFrame places it on that path by the simulation's moveT, and onEvent lets arrows,
 * missiles or lightning come of it. destroy ends the effects and clears projectile_, which
 * onFired, onFrame and onEvent test first because data() reads through it unchecked.
 */
#include "client/battle/presentation/projectiles/ProjectileProxy.h"

#include "battle/monsters/Monster.h"
#include "battle/projectiles/Projectile.h"
#include "battle/projectiles/RelativePos.h"
#include "client/battle/presentation/character/Character.h"
#include "client/battle/presentation/effects/EffectMgr.h"
#include "client/battle/presentation/effects/PosHolder.h"
#include "client/battle/presentation/effects/StayOnGround.h"
#include "client/battle/presentation/projectiles/IProjectileShooter.h"
#include "client/battle/presentation/projectiles/MissileProxy.h"
#include "client/battle/presentation/projectiles/ProjectileProxyPos.h"
#include "client/battle/presentation/projectiles/ProjectileProxy_GhostStorm.h"
#include "client/battle/view/BattleTime.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/PetProxy.h"
#include "client/battle/view/WorldProxy.h"
#include "core/text/TextUtil.h"
#include "data/skills/SkillProjectileFireData.h"
#include "data/skills/projectiles/ProjectileData.h"
#include "engine/animation/Tween.h"
#include "engine/templates/Templates.h"

namespace game {

AUTHORED(ProjectileProxy, Component, lockRotate)

// --- Its life ---

static IProjectileShooter* shooterOf(const WorldProxy& worldProxy, const Projectile& projectile) {
    const uint64_t uid = projectile.getShooter().getUid();
    // Fighters are tried first, then pets; the result is null when neither is in view.
    if (Combatant* const view = worldProxy.findCombatant(uid)) return view;
    return worldProxy.findPetProxyByUid(uid);
}

ProjectileProxy* ProjectileProxy::createProjectile(const WorldProxy& worldProxy, const Projectile& projectile,
                                                   SceneObject* parent) {
    IProjectileShooter* const shooter = shooterOf(worldProxy, projectile);
    if (!shooter) return nullptr;
    ProjectileProxy* const made =
        projectile.data().ext_GhostStorm.present()
            ? Templates::make<ProjectileProxy_GhostStorm>("Misc/ProjectileProxy_GhostStorm", parent)
            : Templates::make<ProjectileProxy>("Misc/ProjectileProxy", parent);
    made->object()->name = projectile.data().name;
    // Comes after construction, so the virtual spawnEffect called in it reaches an override of a
    // derived view.
    made->init(projectile, *shooter);
    return made;
}

void ProjectileProxy::init(const Projectile& projectile, IProjectileShooter& shooter) {
    projectile_ = &projectile;
    shooter_ = &shooter;
    root_ = object()->parent();
    myEff_ = shooter.shootsForMyTeam();
    // The position must be set before spawnEffect, as the effects are asked for with this view as
    // their holder.
    startPos_ = getTempStartPos();
    object()->setPosition(startPos_->getPosition());
    if (projectile.firedata().createAtStart) spawnEffect();
}

std::shared_ptr<IRelativePos> ProjectileProxy::getTempStartPos() const {
    // With shareMove the simulation's own start counts, lifted onto the hills. Otherwise it is the
    // firing point on the shooter's body, or the present place if the shooter is gone.
    if (data().shareMove && projectile_->startPos()) {
        return std::make_shared<ProjectilePosOnHills>(projectile_->startPos());
    }
    if (!shooter_) return std::make_shared<ProjectileProxyPos>(object()->position());
    return std::make_shared<ProjectileProxyPos>(*shooter_, projectile_->getFirePos(),
                                                projectile_->getFireOffset());
}

void ProjectileProxy::onFired() {
    if (!projectile_) return;
    // targetPos_ is set by the first firing, so here it tells a further target of a chain from the
    // first one.
    if (targetPos_) { // a chain has struck him, and goes on from there
        startPos_ = std::make_shared<ProjectilePosOnHills>(projectile_->startPos());
    } else if (data().shareMove) {
        // Asked for again, because the place chosen in init may have come from the shooter while
        // the projectile has a start of its own by now.
        startPos_ = getTempStartPos();
    }
    // Freezes the start where it is now. With startRelative it goes on moving with whatever it
    // hangs on, and so does the near end of the path.
    if (!data().startRelative) startPos_->makeAbsolute();
    targetPos_ = std::make_shared<ProjectilePosOnHills>(projectile_->targetPos());
    if (!data().targetRelative) targetPos_->makeAbsolute();
    // Until its first turn it looks as its shooter does. A chain that has turned in flight keeps
    // its direction instead of snapping back.
    if (shooter_ && !turns_.hasTurned()) object()->setRotation(shooter_->rotation());
    object()->setPosition(getPathPos(0));
    // Turning is measured from here, so the jump to the start of the path does not count as
    // flight.
    turns_.startAt(object()->position());
    // Without createAtStart the effects begin at the first firing. The test for empty keeps a
    // chain from starting them again for each further target.
    if (!projectile_->firedata().createAtStart && effInstIds_.empty()) spawnEffect();
}

void ProjectileProxy::destroy(bool hit) {
    if (!projectile_) return;
    // Must come before projectile_ is cleared, since effectOf reads the effect path through it.
    if (hit) spawnExplosionEffect(projectile_->getPos());
    endEffects();
    projectile_ = nullptr;
    object()->destroy();
}

void ProjectileProxy::Attach() {
    if (!projectile_ || !shooter_) return;
    // Mostly the turning comes from the parent: onFrame goes on setting the position from
    // startPos_ until the projectile is fired.
    object()->setPosition(projectile_->getStartPosition());
    object()->setRotation(shooter_->rotation());
    const Text point = projectile_->getFirePos();
    if (Character* const body = shooter_->character(); body && !point.empty()) {
        // These two points are no bones, so the whole model becomes the parent. Without a body or
        // a named point it keeps the parent it has.
        const bool isBody = point.get() == "center" || point.get() == "bottom";
        object()->setParent(isBody ? body->model.get() : body->findBone(point));
    }
    // Counts relative to the new parent, so it has to follow setParent.
    if (const Maybe<Vec3>& angle = projectile_->getAttachRot(); angle.present())
        object()->setLocalRotation(Quaternion::Euler(angle->x, angle->y, angle->z));
}
void ProjectileProxy::Detach() {
    object()->setParent(root_);
}

// --- Its flight ---

const ProjectileData& ProjectileProxy::data() const {
    return projectile_->data();
}

void ProjectileProxy::onFrame() {
    if (!projectile_) return;
    if (!projectile_->fired()) {
        // Not fired yet, so it follows its start even while battle time stands still.
        object()->setPosition(startPos_->getPosition());
    } else if (BattleTime::deltaTime() > 0 && !BattleTime::Paused()) {
        object()->setPosition(getPathPos(calcProxyMoveT()));
        if (!lockRotate) turns_.follow(*object());
    }
}

Vector3 ProjectileProxy::getPathPos(float t) const {
    // Before the first firing there is no path, and it stays where it is.
    if (!projectile_ || !startPos_ || !targetPos_) return object()->position();
    const Vector3 pos =
        MovePath::getPos(data().movePath, *startPos_, *targetPos_, t, projectile_->fireAngle());
    // Only a direct path is held at _groundDistance above the ground; other kinds of path keep the
    // height that they computed.
    const bool isFlat = data().onGround && data().movePath.moveType == MovePath::MoveType::Direct;
    return isFlat ? StayOnGround::on(pos, data()._groundDistance) : pos;
}

// Between two steps of the simulation it flies on at its pace.
float ProjectileProxy::calcProxyMoveT() {
    const float moveT = projectile_->moveT(), duration = projectile_->getDuration();
    // A new moveT means that the simulation has stepped, so the time added since the last step is
    // dropped. With a duration of 2 s and moveT at 0.4, the frame that first sees it gives 0.4,
    // and the next one, 0.05 s later, gives 0.425.
    if (moveT != lastMoveT_) {
        lastMoveT_ = moveT;
        elapsedMoveTime_ = 0;
    } else {
        elapsedMoveTime_ += BattleTime::deltaTime();
    }
    // Seconds become a share of the path here, and the test avoids a division by zero.
    return duration > 0 ? moveT + elapsedMoveTime_ / duration : moveT;
}

// --- Its effects ---

EffectId ProjectileProxy::effectOf(const char* key) const {
    return {data().effPath, Text(key)};
}

void ProjectileProxy::spawnEffect() {
    for (const char* const key : {"proxy", "trail"}) doSpawnEffect(effectOf(key));
}
void ProjectileProxy::doSpawnEffect(const EffectId& id) {
    const int32_t spawned = EffectMgr::SpawnEffect(id, *this, nullptr, starterId(), myEff_);
    // A negative id means that no effect was made. The others are kept so that endEffects can end
    // them.
    if (spawned >= 0) effInstIds_.push_back(spawned);
}
void ProjectileProxy::spawnExplosionEffect(const Vector3& pos) const {
    EffectMgr::SpawnEffect(effectOf("explosion"), pos, shooter_ ? shooter_->effectTarget() : nullptr,
                           starterId(), myEff_);
}

void ProjectileProxy::endEffects() {
    rendererEffects_ = nullptr; // others get what it looked like
    // The list is emptied before the loop, so the second call that comes from onDestroy after
    // destroy() finds nothing left to end.
    for (const int32_t id : std::exchange(effInstIds_, {})) EffectMgr::DestroyEffect(id, false);
}

uint64_t ProjectileProxy::starterId() const {
    return shooter_ ? shooter_->myId() : 0;
}

bool ProjectileProxy::getTrailPos(float rate, const Vector3&, const Vector3&, Vector3& pos) const {
    // The trail takes the projectile's real path, so the two points it is given are not needed.
    pos = getPathPos(rate);
    return true;
}

bool ProjectileProxy::getSpawnArgs(const std::string& attachto, SpawnArgs& args) {
    // The effect hangs on this view whatever the name says; the name only chooses the shadow flag,
    // whether it stays on, and the height.
    args = {.parent = object()};
    args.isShadowBone = toLower(attachto) == "shadow";
    const bool isTop = toLower(attachto) == "_top";
    args.stayOn = isTop || attachto == "_center" || attachto == "_bottom";
    args.height = isTop ? 2 : attachto == "_center" ? 1 : 0;
    return true;
}

void ProjectileProxy::playRendererEffect(const std::string& name) {
    // The group is made on first use, and again after endEffects has dropped it.
    if (!rendererEffects_) rendererEffects_ = RendererEffectManager::CreateGroup(*object());
    RendererEffectManager::play(rendererEffects_.get(), name);
}
void ProjectileProxy::stopRendererEffect(const std::string& name) {
    RendererEffectManager::stop(rendererEffects_.get(), name);
}

// --- What comes of it on its way ---

void ProjectileProxy::onEvent(std::string_view evt, const IWorldEventCallback::ProjectileEventArg& arg) {
    if (!projectile_) return;
    const Vector3* const place = std::get_if<Vector3>(&arg);
    Monster* const* const target = std::get_if<Monster*>(&arg);
    // The arg holds a place or a monster, and the row must have the matching kind, because the
    // spawn methods read it without a further test.
    if (evt == "spawnarrow" && place && data().ext_ArrowRain.present()) spawnArrow(*place);
    if (evt == "spawnlightning" && place && data().ext_Lightning.present()) spawnLightning(*place);
    if (evt == "spawnmissile" && target && *target && data().ext_MultiMissile.present()) {
        spawnMissile(**target);
    }
}

namespace {

// The place where an arrow begins to fall.
class ArrowHolder : public PosHolder {
public:
    using Spawned = std::function<void(SceneObject& effect)>;
    ArrowHolder(uint64_t starterId, const Vector3& startPos, Spawned onSpawned)
        : PosHolder(starterId, startPos), onSpawnedCallback_(std::move(onSpawned)) {}
    float radius() const override { return 0; }
    // Attached to nothing, so that nothing keeps the arrow on the ground while it falls.
    bool getSpawnArgs(const std::string&, SpawnArgs& args) override {
        return PosHolder::getSpawnArgs("", args);
    }
    void onSpawned(SceneObject& effect) override {
        // May be empty: spawnArrow passes no callback and moves the arrows itself.
        if (onSpawnedCallback_) onSpawnedCallback_(effect);
    }

private:
    const Spawned onSpawnedCallback_;
};

} // namespace

std::vector<int32_t> ProjectileProxy::doSpawnSubEffects(const Vector3& pos, const Spawned& then) const {
    // The three effects share one holder, so `then` runs for each of them, and it may do so after
    // this call has returned.
    const auto holder = std::make_shared<ArrowHolder>(starterId(), pos, then);
    std::vector<int32_t> ids;
    for (const char* const key : {"sub", "sub1", "sub2"}) {
        const int32_t id = EffectMgr::SpawnEffect(effectOf(key), holder, nullptr, starterId(), myEff_);
        if (id >= 0) ids.push_back(id);
    }
    return ids;
}

static Vector3 toVector(const Maybe<Vec3>& vec) {
    return vec.present() ? vec->ToVector3() : Vector3::zero;
}

// The arrow falls by itself, even if the projectile ends before it lands.
void ProjectileProxy::spawnArrow(const Vector3& pos) const {
    const Vector3 ground = ProjectilePosOnHills::lift(pos), from = toVector(data().ext_ArrowRain->arrowFrom);
    const float delay = data().ext_ArrowRain->arrowDmgDelay;
    // These ids stay out of effInstIds_, so endEffects leaves the falling arrows alone.
    for (const int32_t id : doSpawnSubEffects(ground + from, nullptr)) {
        SceneObject* const arrow = EffectMgr::getEffObj(id);
        if (!arrow) continue;
        // Holds copies of all it needs, since this view may be gone when the arrow lands.
        const auto onEnd = [=, explosion = effectOf("explosion"), starter = starterId(), myEff = myEff_] {
            EffectMgr::SpawnEffect(explosion, pos, nullptr, starter, myEff);
            EffectMgr::DestroyEffect(id, false);
        };
        Tween::moveInWorld(arrow, ground, delay, {.onEnd = onEnd});
    }
}

void ProjectileProxy::spawnMissile(const Monster& target) {
    // The effect may come later, so the view is held weakly and the target by its uid, which is
    // looked up again then.
    const auto fire = [self = Ref(this), uid = target.getUid()](SceneObject& missile) {
        const WorldProxy* const worldProxy = WorldProxy::instance();
        const Combatant* const view = worldProxy ? worldProxy->findCombatant(uid) : nullptr;
        // Nothing is fired when the target is out of view or the projectile has ended meanwhile;
        // data() would read through null in the latter case.
        if (!view || !self || !self->projectile_) return;
        const Quaternion rotation = self->shooter_ ? self->shooter_->rotation() : self->object()->rotation();
        missile.need<MissileProxy>().Fire(*self->data().ext_MultiMissile, self->object()->position(),
                                          rotation, *view);
    };
    for (const int32_t id : doSpawnSubEffects(ProjectilePosOnHills::lift(projectile_->getPos()), fire)) {
        // Unlike arrows, missiles end together with the projectile.
        effInstIds_.push_back(id);
    }
}

void ProjectileProxy::spawnLightning(const Vector3& pos) {
    const ProjectileKinds::Lightning& lightning = *data().ext_Lightning;
    const Vector3 ground = ProjectilePosOnHills::lift(pos);
    // A negative duration counts as 0. The bolt begins at the offset above or beside the place and
    // moves to the ground point in that time.
    const auto strike = [ground, duration = std::max(lightning.duration, 0.0f)](SceneObject& bolt) {
        Tween::moveInWorld(&bolt, ground, duration);
    };
    for (const int32_t id : doSpawnSubEffects(ground + toVector(lightning.addOffset), strike)) {
        effInstIds_.push_back(id);
    }
}

} // namespace game
