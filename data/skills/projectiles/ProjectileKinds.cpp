/*
 * Gives each special kind of projectile its cells and its synchronized fields, and finds, creates
 * or removes the kind of a row. The three Factory functions share findKind, which goes through the
 * ext fields of a row until its test is content. The objects live inside the row, so the pointers
 * handed out do not own them.
 */
#include "data/skills/projectiles/ProjectileKinds.h"

#include "data/csv/CSVCells.h"
#include "data/skills/projectiles/ProjectileData.h"
#include "sync/ISynchronizer.h"

namespace game::ProjectileKinds {

void ArrowRain::cells(CSVCells& c) {
    c(radius);
    c(duration);
    c(arrowNum);
    c(arrowDmgDelay);
    c(arrowDmgRadius);
    c(arrowFrom, Vec3::zero);
    // The last cell, though sync puts it beside the other radius: the two orders are independent,
    // and this one must match the table.
    c(minRadius);
}

void ArrowRain::sync(ISynchronizer& s) {
    s.sync("radius", radius);
    s.sync("minRadius", minRadius);
    s.sync("duration", duration);
    s.sync("arrowNum", arrowNum);
    s.sync("arrowDmgDelay", arrowDmgDelay);
    s.sync("arrowDmgRadius", arrowDmgRadius);
    s.sync("arrowFrom", arrowFrom);
}

void Chain::cells(CSVCells& c) {
    c(maxBounce);
    c(allowReverse);
    c(allowMultiHit);
    // The one cell here with a value of its own to fall back on, the same 5 that a new object has.
    c(bounceDistance, 5);
    c(dmgRadius);
}

void Chain::sync(ISynchronizer& s) {
    s.sync("maxBounce", maxBounce);
    s.sync("allowReverse", allowReverse);
    s.sync("allowMultiHit", allowMultiHit);
    s.sync("bounceDistance", bounceDistance);
    s.sync("dmgRadius", dmgRadius);
}

void Dot::cells(CSVCells& c) {
    c(duration);
    c(interval);
    c(range);
}

void Dot::sync(ISynchronizer& s) {
    s.sync("duration", duration);
    s.sync("interval", interval);
    s.sync("range", range);
}

void DotSquare::cells(CSVCells& c) {
    c(duration);
    c(interval);
    c(width);
    c(height);
}

void DotSquare::sync(ISynchronizer& s) {
    s.sync("duration", duration);
    s.sync("interval", interval);
    s.sync("width", width);
    s.sync("heigth", height);
}

void Laser::cells(CSVCells& c) {
    c(duration);
}

void Laser::sync(ISynchronizer& s) {
    s.sync("duration", duration);
}

void Lightning::cells(CSVCells& c) {
    // Not the offset of a new object, which is 3 up.
    c(addOffset, Vec3::zero);
    c(duration);
}

void Lightning::sync(ISynchronizer& s) {
    s.sync("duration", duration);
    s.sync("addOffset", addOffset);
}

void Pierce::cells(CSVCells& c) {
    c(pierceDist);
    c(width);
    c(maxHitCount);
}

void Pierce::sync(ISynchronizer& s) {
    s.sync("pierceDist", pierceDist);
    s.sync("width", width);
    s.sync("maxHitCount", maxHitCount);
}

void Tarintus_Skill1::cells(CSVCells& c) {
    c(angle);
    c(duration);
    c(maxdist);
}

void Tarintus_Skill1::sync(ISynchronizer& s) {
    s.sync("angle", angle);
    s.sync("duration", duration);
    s.sync("maxdist", maxdist);
}

void TimeBomb::cells(CSVCells& c) {
    c(dist);
    c(delay);
    c(radius);
}

void TimeBomb::sync(ISynchronizer& s) {
    s.sync("dist", dist);
    s.sync("delay", delay);
    s.sync("radius", radius);
}

// Both times count from the landing: with a delay of 1 and a duration of 10 it looks for enemies
// for 9 seconds.
void Mine::cells(CSVCells& c) {
    c(check_radius);
    c(explosion_radius);
    c(delay);
    c(duration);
}

void Mine::sync(ISynchronizer& s) {
    s.sync("check_radius", check_radius);
    s.sync("explosion_radius", explosion_radius);
    s.sync("delay", delay);
    s.sync("duration", duration);
}

void GhostStorm::cells(CSVCells& c) {
    c(ghostNum);
    c(duration);
    c(radius);
}

void GhostStorm::sync(ISynchronizer& s) {
    s.sync("ghostNum", ghostNum);
    s.sync("duration", duration);
    s.sync("radius", radius);
}

// With a speed of 20 and a range of 3, a missile flies at 17 to 23.
void CurvedMissile::cells(CSVCells& c) {
    c(speedRandomRange);
    c(angleRandomRange);
}

void CurvedMissile::sync(ISynchronizer& s) {
    s.sync("speedRandomRange", speedRandomRange);
    s.sync("angleRandomRange", angleRandomRange);
}

// With the values of a new object, the last missile starts 3 seconds after the first and hits 3
// seconds later, so the last hit comes at 6 seconds.
void MultiMissile::cells(CSVCells& c) {
    c(radius);
    c(duration);
    c(count);
    c(arrowDelay);
    c(missilePath);
    c(hitPosition);
}

void MultiMissile::sync(ISynchronizer& s) {
    // Comes before the first field; no other kind here makes this call.
    s.checkVersion(1);
    s.sync("missilePath", missilePath);
    s.sync("radius", radius);
    s.sync("duration", duration);
    s.sync("count", count);
    s.sync("arrowDelay", arrowDelay);
    s.sync("hitPosition", hitPosition);
}

namespace {

// Calls `test` with the fields of the kinds, up to the first for which it is true.
template <class Data, class Test>
void findKind(Data& data, Test test) {
    // The fold stops at the first true, so a test that returns false for each field visits them
    // all.
    const auto find = [&](auto&... fields) { (test(fields) || ...); };
    // A kind that is not in this list cannot be created by name, and get takes its row for a plain
    // one. The order matters only if several are present: get gives the first.
    find(data.ext_ArrowRain, data.ext_BloodSucking, data.ext_Chain, data.ext_Dot, data.ext_DotSquare,
         data.ext_Laser, data.ext_Lightning, data.ext_Pierce, data.ext_Tarintus_Skill1, data.ext_ThrowMarble,
         data.ext_GhostStorm, data.ext_CurvedMissile, data.ext_MultiMissile, data.ext_TimeBomb,
         data.ext_Mine);
}

} // namespace

// Touches only the field of the named kind. A row that already has another kind needs destroy
// first, or both stay present.
ExtData* Factory::create(ProjectileData& data, std::string_view type) {
    ExtData* created = nullptr;
    findKind(data, [&](auto& field) {
        // Asks fields that are absent too, so the name has to be readable without a present
        // object.
        if (field->GetTypeName() != type) return false;
        // Drops old values, so that the new object starts from the initial ones even if the row
        // was already of this kind.
        field.reset();
        created = &field.edit();
        return true;
    });
    return created;
}

const ExtData* Factory::get(const ProjectileData& data) {
    const ExtData* found = nullptr;
    findKind(data, [&](const auto& field) {
        if (field.present()) found = &field.get();
        // True ends the search, so found is not overwritten by a later field.
        return field.present();
    });
    return found;
}

void Factory::destroy(ProjectileData& data) {
    findKind(data, [](auto& field) {
        field.reset();
        // Never true, so that each field is reset and not just the first.
        return false;
    });
}

} // namespace game::ProjectileKinds
