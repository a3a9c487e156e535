/*
 * Brings one effect into the scene when its time has come. spawn() leads: doSpawnObj() finds the
 * place and takes an object from the pool, furnish() sets it up while it is inactive, and then
 * come the watching of its end, the sounds and the camera shake. The element carries the results
 * from step to step, above all effObj, which the later steps test because an effect may have no
 * object.
 */
#include "client/app/log/MYLOG.h"
#include "client/app/options/OptionManager.h"
#include "client/app/sound/SoundPlayer.h"
#include "client/battle/presentation/camera/BattleCamera.h"
#include "client/battle/presentation/character/Character.h"
#include "client/battle/presentation/effects/EffectAttached.h"
#include "client/battle/presentation/effects/EffectSpawner.h"
#include "client/battle/presentation/effects/LineEffect.h"
#include "client/battle/presentation/effects/StayOnGround.h"
#include "client/battle/presentation/motion/LockRotate.h"
#include "client/battle/presentation/pools/BattleResourcePool.h"
#include "client/ui/helpers/EngineHelper.h"
#include "core/random/MersenneTwister.h"

namespace game {

void EffectSpawner::spawn(Element& element) {
    const EffectData& data = element.effectData;
    if (!data.eff.isEmpty()) doSpawnObj(element);
    // Does not depend on the object: a holder is coloured even when none was made.
    if (element.holder && !data.rendererEffect.empty())
        element.holder->playRendererEffect(data.rendererEffect);
    // The longer time counts: a lifetime of 0 with a line of 2 seconds gives 2. Only when neither
    // is above 0 do the particles decide the end, through EffectAutoDestroy.
    element.lifeTime = std::max(data.lifetime, data.lineEffectData.duration);
    if (SceneObject* const object = element.effObj) {
        if (element.lifeTime <= 0) {
            element.autoDestroy =
                EffectAutoDestroy::Init(object, EffectAutoDestroy::Then::Pool, data.useFadeOut);
        }
        // Only a Character with a model can lend its mesh to the particles; for other holders the
        // cast gives null.
        const auto* const body = dynamic_cast<const Character*>(element.holder.get());
        if (body && body->model) EffectAttached::bind(*object, *body->model);
    }
    playSounds(element);
    shakeCamera(element);
}

// --- Its object ---

static Vector3 nearerToCamera(const Vector3& pos, float distance) {
    // The current camera comes first, then that of the battle; without either the position stays
    // as it is.
    const Camera* camera = Camera::current();
    if (!camera && BattleCamera::instance()) camera = BattleCamera::instance()->cam();
    return camera ? pos + Vector3::Normalize(camera->object()->position() - pos) * distance : pos;
}

void EffectSpawner::doSpawnObj(Element& element) {
    const EffectData& data = element.effectData;
    IEffectHolder* const holder = element.holder;
    IEffectHolder::SpawnArgs args;
    // Without a holder, or when it gives no place, no object is made, but spawn() still goes on to
    // the sounds and the shake.
    if (!holder || !holder->getSpawnArgs(data.GetAttachToLower(), args)) return;
    Vector3 pos = data.pos + args.localAddPos;
    // The offsets are in the parent's space if there is one, else in the world's. The step towards
    // the camera needs world coordinates, so it follows.
    if (args.parent) pos = args.parent->toWorld(pos);
    if (data.moveToCamera) pos = nearerToCamera(pos, holder->radius());
    const Pooled made = BattleResourcePool::take(data.eff, 1, true);
    if (!made) return MYLOG::ErrorOnce(data.eff.path(), "effect spawn failed");
    element.effObj = made;
    made->setPosition(pos);
    furnish(element, *made, args);
    BattleResourcePool::activate(made);
    // The line starts where the object is, below the same parent, and is hung on the object only
    // afterwards.
    LineEffect* const line = LineEffect::create(made->parent(), made->localPosition(), data.lineEffectData,
                                                element.holder, element.target);
    if (line) line->object()->setParent(made); // it ends with it
    holder->onSpawned(*made);
}

// Sets everything before the object is activated, so that it begins as it shall be.
void EffectSpawner::furnish(Element& element, SceneObject& object, const IEffectHolder::SpawnArgs& args) {
    const EffectData& data = element.effectData;
    const IEffectHolder& holder = *element.holder;
    const Quaternion rotation = Quaternion::Euler(data.rot.x, data.rot.y, data.rot.z);
    EngineHelper::setLayer(holder.layer(), &object);
    object.setLocalScale(data.scale);
    object.setParent(args.parent);
    object.setLocalRotation(rotation);
    // Set again below the parent, the scale is relative to it, so the object grows with its
    // holder. Without the flag it stays as setParent() left it.
    if (data.scaleAppliedByParent) object.setLocalScale(data.scale);

    // Only x of the scale counts for particles: a scale of 2 and an effectSize() of 1.5 make size
    // and speed 3 times as large.
    const float size = data.scale.x * (data.scaleAppliedByChrSize ? holder.effectSize() : 1);
    for (Particles* const each : object.allInTree<Particles>(true)) {
        each->speed = data.applyTimeScale ? holder.GetTimeRate() : 1;
        each->startSize = each->startSize * size;
        each->startSpeed *= size;
        element.particles.emplace_back(each);
    }
    if (args.stayOn || data.ground) StayOnGround::add(&object, args.height);
    // Comes after placing and turning below the parent, so that the effect starts from the
    // holder's pose and then no longer follows him.
    if (data.leaveToWorld) object.setParent(nullptr);
    if (data.lockRotate) LockRotate::add(&object, rotation);
}

// --- What comes with it ---

void EffectSpawner::playSounds(const Element& element) {
    const EffectData& data = element.effectData;
    if (element.myChr && !data.voices.empty()) {
        // Voices of effects with "skill" in their name need the player's option; others are heard
        // regardless of it.
        const bool isOfSkill = data.name.find("skill") != std::string::npos;
        if (!isOfSkill || OptionManager::options.skillVoice.get() == 1) {
            SoundPlayer::PlaySkillVoice(data.voices[MersenneTwister::instance.Next() % data.voices.size()]);
        }
    }
    const IEffectHolder* const holder = element.holder;
    if (!holder && !element.effObj) return;
    // The object's position goes before the holder's, as offsets or the camera may have moved it
    // away from him.
    const Vector3 at = element.effObj ? element.effObj->position() : holder->soundPos();
    for (const SoundPathUnit& each : data.sounds) {
        // The delay follows the element's time rate: 1 second at rate 2 becomes 0.5.
        SoundPlayer::PlaySfx3D(each.sound, at, each.soundDelay / element.timeRate(), false, each.volume, 1);
    }
}

void EffectSpawner::shakeCamera(const Element& element) {
    const EffectData& data = element.effectData;
    BattleCamera* const camera = BattleCamera::instance();
    if (!data.cameraShakeOn || !camera) return;
    // A target can also make the shake the player's concern, even when somebody else began the
    // effect. With myChrOnly off, the camera shakes for everybody's.
    const bool concernsPlayer = element.myChr || (element.target && element.target->cameraShakeOn());
    if (concernsPlayer || !data.myChrOnly) {
        camera->shake({data.cameraShakes.begin(), data.cameraShakes.end()});
    }
}

} // namespace game
