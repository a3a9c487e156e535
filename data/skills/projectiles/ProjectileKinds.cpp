#include "data/skills/projectiles/ProjectileKinds.h"

#include "data/csv/CSVLineReader.h"
#include "data/csv/CSVWriter.h"
#include "data/skills/projectiles/ProjectileData.h"
#include "sync/ISynchronizer.h"

namespace game::ProjectileKinds {

void ArrowRain::Set(CSVLineReader& reader) {
    radius = reader.ParseFloat();
    duration = reader.ParseFloat();
    arrowNum = reader.ParseInt();
    arrowDmgDelay = reader.ParseFloat();
    arrowDmgRadius = reader.ParseFloat();
    arrowFrom = reader.ParseVec3(Vec3::zero);
    minRadius = reader.ParseFloat();
}

void ArrowRain::Write(CSVWriter& writer) const {
    writer.ParseFloat(radius);
    writer.ParseFloat(duration);
    writer.ParseInt(arrowNum);
    writer.ParseFloat(arrowDmgDelay);
    writer.ParseFloat(arrowDmgRadius);
    writer.ParseVec3(arrowFrom);
    writer.ParseFloat(minRadius);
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

void Chain::Set(CSVLineReader& reader) {
    maxBounce = reader.ParseInt();
    allowReverse = reader.ParseBool();
    allowMultiHit = reader.ParseBool();
    bounceDistance = reader.ParseFloat(5);
    dmgRadius = reader.ParseFloat();
}

void Chain::Write(CSVWriter& writer) const {
    writer.ParseInt(maxBounce);
    writer.ParseBool(allowReverse);
    writer.ParseBool(allowMultiHit);
    writer.ParseFloat(bounceDistance);
    writer.ParseFloat(dmgRadius);
}

void Chain::sync(ISynchronizer& s) {
    s.sync("maxBounce", maxBounce);
    s.sync("allowReverse", allowReverse);
    s.sync("allowMultiHit", allowMultiHit);
    s.sync("bounceDistance", bounceDistance);
    s.sync("dmgRadius", dmgRadius);
}

void Dot::Set(CSVLineReader& reader) {
    duration = reader.ParseFloat();
    interval = reader.ParseFloat();
    range = reader.ParseFloat();
}

void Dot::Write(CSVWriter& writer) const {
    writer.ParseFloat(duration);
    writer.ParseFloat(interval);
    writer.ParseFloat(range);
}

void Dot::sync(ISynchronizer& s) {
    s.sync("duration", duration);
    s.sync("interval", interval);
    s.sync("range", range);
}

void DotSquare::Set(CSVLineReader& reader) {
    duration = reader.ParseFloat();
    interval = reader.ParseFloat();
    width = reader.ParseFloat();
    height = reader.ParseFloat();
}

void DotSquare::Write(CSVWriter& writer) const {
    writer.ParseFloat(duration);
    writer.ParseFloat(interval);
    writer.ParseFloat(width);
    writer.ParseFloat(height);
}

void DotSquare::sync(ISynchronizer& s) {
    s.sync("duration", duration);
    s.sync("interval", interval);
    s.sync("width", width);
    s.sync("heigth", height);
}

void Laser::Set(CSVLineReader& reader) {
    duration = reader.ParseFloat();
}

void Laser::Write(CSVWriter& writer) const {
    writer.ParseFloat(duration);
}

void Laser::sync(ISynchronizer& s) {
    s.sync("duration", duration);
}

void Lightning::Set(CSVLineReader& reader) {
    addOffset = reader.ParseVec3(Vec3::zero);
    duration = reader.ParseFloat();
}

void Lightning::Write(CSVWriter& writer) const {
    writer.ParseVec3(addOffset);
    writer.ParseFloat(duration);
}

void Lightning::sync(ISynchronizer& s) {
    s.sync("duration", duration);
    s.sync("addOffset", addOffset);
}

void Pierce::Set(CSVLineReader& reader) {
    pierceDist = reader.ParseFloat();
    width = reader.ParseFloat();
    maxHitCount = reader.ParseInt();
}

void Pierce::Write(CSVWriter& writer) const {
    writer.ParseFloat(pierceDist);
    writer.ParseFloat(width);
    writer.ParseInt(maxHitCount);
}

void Pierce::sync(ISynchronizer& s) {
    s.sync("pierceDist", pierceDist);
    s.sync("width", width);
    s.sync("maxHitCount", maxHitCount);
}

void Tarintus_Skill1::Set(CSVLineReader& reader) {
    angle = reader.ParseFloat();
    duration = reader.ParseFloat();
    maxdist = reader.ParseFloat();
}

void Tarintus_Skill1::Write(CSVWriter& writer) const {
    writer.ParseFloat(angle);
    writer.ParseFloat(duration);
    writer.ParseFloat(maxdist);
}

void Tarintus_Skill1::sync(ISynchronizer& s) {
    s.sync("angle", angle);
    s.sync("duration", duration);
    s.sync("maxdist", maxdist);
}

void TimeBomb::Set(CSVLineReader& reader) {
    dist = reader.ParseFloat();
    delay = reader.ParseFloat();
    radius = reader.ParseFloat();
}

void TimeBomb::Write(CSVWriter& writer) const {
    writer.ParseFloat(dist);
    writer.ParseFloat(delay);
    writer.ParseFloat(radius);
}

void TimeBomb::sync(ISynchronizer& s) {
    s.sync("dist", dist);
    s.sync("delay", delay);
    s.sync("radius", radius);
}

void Mine::Set(CSVLineReader& reader) {
    check_radius = reader.ParseFloat();
    explosion_radius = reader.ParseFloat();
    delay = reader.ParseFloat();
    duration = reader.ParseFloat();
}

void Mine::Write(CSVWriter& writer) const {
    writer.ParseFloat(check_radius);
    writer.ParseFloat(explosion_radius);
    writer.ParseFloat(delay);
    writer.ParseFloat(duration);
}

void Mine::sync(ISynchronizer& s) {
    s.sync("check_radius", check_radius);
    s.sync("explosion_radius", explosion_radius);
    s.sync("delay", delay);
    s.sync("duration", duration);
}

void GhostStorm::Set(CSVLineReader& reader) {
    ghostNum = reader.ParseInt();
    duration = reader.ParseFloat();
    radius = reader.ParseFloat();
}

void GhostStorm::Write(CSVWriter& writer) const {
    writer.ParseInt(ghostNum);
    writer.ParseFloat(duration);
    writer.ParseFloat(radius);
}

void GhostStorm::sync(ISynchronizer& s) {
    s.sync("ghostNum", ghostNum);
    s.sync("duration", duration);
    s.sync("radius", radius);
}

void CurvedMissile::Set(CSVLineReader& reader) {
    speedRandomRange = reader.ParseFloat();
    angleRandomRange = reader.ParseFloat();
}

void CurvedMissile::Write(CSVWriter& writer) const {
    writer.ParseFloat(speedRandomRange);
    writer.ParseFloat(angleRandomRange);
}

void CurvedMissile::sync(ISynchronizer& s) {
    s.sync("speedRandomRange", speedRandomRange);
    s.sync("angleRandomRange", angleRandomRange);
}

void MultiMissile::Set(CSVLineReader& reader) {
    radius = reader.ParseFloat();
    duration = reader.ParseFloat();
    count = reader.ParseInt();
    arrowDelay = reader.ParseFloat();
    missilePath = MovePath::read(reader);
    hitPosition = reader.ParseString();
}

void MultiMissile::Write(CSVWriter& writer) const {
    writer.ParseFloat(radius);
    writer.ParseFloat(duration);
    writer.ParseInt(count);
    writer.ParseFloat(arrowDelay);
    MovePath::write(writer, missilePath);
    writer.ParseString(hitPosition);
}

void MultiMissile::sync(ISynchronizer& s) {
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
    const auto find = [&](auto&... fields) { (test(fields) || ...); };
    find(data.ext_ArrowRain, data.ext_BloodSucking, data.ext_Chain, data.ext_Dot, data.ext_DotSquare,
         data.ext_Laser, data.ext_Lightning, data.ext_Pierce, data.ext_Tarintus_Skill1, data.ext_ThrowMarble,
         data.ext_GhostStorm, data.ext_CurvedMissile, data.ext_MultiMissile, data.ext_TimeBomb,
         data.ext_Mine);
}

} // namespace

ExtData* Factory::create(ProjectileData& data, std::string_view type) {
    ExtData* created = nullptr;
    findKind(data, [&](auto& field) {
        if (field->GetTypeName() != type) return false;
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
        return field.present();
    });
    return found;
}

void Factory::destroy(ProjectileData& data) {
    findKind(data, [](auto& field) {
        field.reset();
        return false;
    });
}

} // namespace game::ProjectileKinds
