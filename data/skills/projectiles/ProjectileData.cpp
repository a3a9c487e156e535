/*
 * Reads, writes and synchronizes a row of projectile data. The common cells come first, then the
 * name of a kind, then the cells of that kind, which its own object handles. The kind is not
 * stored as a name: it follows from which of the ext fields is present.
 */
#include "data/skills/projectiles/ProjectileData.h"

#include "core/generic/Exception.h"
#include "core/text/Format.h"
#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

// A plain projectile gives false, and so do the other kinds, such as Laser or Mine. A new kind has
// to be added here if it needs this.
bool ProjectileData::needSync() const {
    return ext_Chain.present() || ext_ArrowRain.present() || ext_MultiMissile.present() ||
           ext_Pierce.present();
}

void ProjectileData::SetId(std::string id) {
    // The path has to be made before the move, which takes the text out of id.
    effPath = EffectPath::createProjectile(id);
    name = std::move(id);
}

bool ProjectileData::cells(CSVCells& c) {
    c(name);
    // A row without a name ends here, before its other cells are read.
    if (name.empty()) return false;
    // Sets the path as well, which has no cell.
    if (c.reading()) SetId(name);
    c(_speed, 20);
    c(_accel);
    c(_lifetimeAfterHit);
    c(movePath);
    c(onGround);
    c(_groundDistance);
    c(startRelative);
    c(targetRelative);
    c(shareMove);
    c(dash);

    ExtData* ext = ProjectileKinds::Factory::get(*this);
    // When writing, this is the name that goes into the cell; when reading, the cell replaces it.
    Text kind = ext ? ext->GetTypeName() : "";
    c(kind);
    if (c.reading() && !kind.empty()) {
        ext = ProjectileKinds::Factory::create(*this, kind);
        // An unknown name stops the load instead of passing for a plain projectile.
        if (!ext) throw FormatException(format("{0} is no kind of projectile", kind));
    }
    if (ext) ext->cells(c);
    return true;
}

void ProjectileData::sync(ISynchronizer& s) {
    s.sync("name", name);
    s.sync("_speed", _speed);
    s.sync("_accel", _accel);
    s.sync("_lifetimeAfterHit", _lifetimeAfterHit);
    s.sync("movePath", movePath);
    s.sync("onGround", onGround);
    s.sync("_groundDistance", _groundDistance);
    s.sync("startRelative", startRelative);
    s.sync("targetRelative", targetRelative);
    s.sync("shareMove", shareMove);
    s.sync("dash", dash);
    // Sent as it is, since this method does not call SetId to derive it from the name.
    s.sync("effPath", effPath);
    s.sync("ext_ArrowRain", ext_ArrowRain);
    s.sync("ext_BloodSucking", ext_BloodSucking);
    s.sync("ext_Chain", ext_Chain);
    s.sync("ext_Dot", ext_Dot);
    s.sync("ext_Laser", ext_Laser);
    s.sync("ext_Lightning", ext_Lightning);
    s.sync("ext_Pierce", ext_Pierce);
    s.sync("ext_Tarintus_Skill1", ext_Tarintus_Skill1);
    s.sync("ext_ThrowMarble", ext_ThrowMarble);
    s.sync("ext_GhostStorm", ext_GhostStorm);
    s.sync("ext_CurvedMissile", ext_CurvedMissile);
    s.sync("ext_MultiMissile", ext_MultiMissile);
    s.sync("ext_TimeBomb", ext_TimeBomb);
    s.sync("ext_Mine", ext_Mine);
    s.sync("ext_DotSquare", ext_DotSquare);
}

} // namespace game
