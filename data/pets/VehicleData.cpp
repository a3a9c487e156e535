#include "data/pets/VehicleData.h"

#include "data/csv/CSVLineReader.h"
#include "data/csv/CSVWriter.h"
#include "sync/ISynchronizer.h"

namespace game {

bool VehicleData::Set(CSVLineReader& reader) {
    id = reader.Next();
    if (id.empty()) return false;
    groups = reader.ParseStrList();
    model = reader.ParseResource();
    icon = reader.ParseTexture();
    moveSpeed = reader.ParseFloat();
    recoverySpeed = reader.ParseFloat();
    maxFatigue = reader.ParseFloat(100);
    linkbone = reader.ParseString();
    rideani = reader.ParseString();
    linkPos = reader.ParseVec3(Vec3::zero);
    linkRot = reader.ParseVec3(Vec3::zero);
    windowPos = reader.ParseVec3(Vec3::zero);
    windowScale = reader.ParseFloat(1);
    shadowSize = reader.ParseFloat(2);
    hudHeight = reader.ParseFloat(2);
    probability = reader.ParseFloat(1);
    modelScale = reader.ParseFloat(1);
    sellPriceType = reader.ParseEnum(RewardType::Topaz);
    sellPrice = reader.ParseInt(1);
    runStartFx = reader.ParseSound();
    runLoopFx = reader.ParseSound();
    volume = reader.ParseFloat(1);
    pitch = reader.ParseFloat(1);
    grade = reader.ParseEnum(GradeType::C);
    combineProb = reader.ParseFloat();
    rebuyProb = reader.ParseFloat();
    return true;
}

void VehicleData::Write(CSVWriter& writer) const {
    writer.ParseString(id);
    writer.ParseStrList(groups);
    writer.ParseResource(model);
    writer.ParseTexture(icon);
    writer.ParseFloat(moveSpeed);
    writer.ParseFloat(recoverySpeed);
    writer.ParseFloat(maxFatigue);
    writer.ParseString(linkbone);
    writer.ParseString(rideani);
    writer.ParseVec3(linkPos);
    writer.ParseVec3(linkRot);
    writer.ParseVec3(windowPos);
    writer.ParseFloat(windowScale);
    writer.ParseFloat(shadowSize);
    writer.ParseFloat(hudHeight);
    writer.ParseFloat(probability);
    writer.ParseFloat(modelScale);
    writer.ParseEnum(sellPriceType);
    writer.ParseInt(sellPrice);
    writer.ParseSound(runStartFx);
    writer.ParseSound(runLoopFx);
    writer.ParseFloat(volume);
    writer.ParseFloat(pitch);
    writer.ParseEnum(grade);
    writer.ParseFloat(combineProb);
    writer.ParseFloat(rebuyProb);
}

void VehicleData::sync(ISynchronizer& s) {
    s.sync("id", id);
    s.sync("groups", groups);
    s.sync("model", model);
    s.sync("icon", icon);
    s.sync("moveSpeed", moveSpeed);
    s.sync("recoverySpeed", recoverySpeed);
    s.sync("maxFatigue", maxFatigue);
    s.sync("linkbone", linkbone);
    s.sync("rideani", rideani);
    s.sync("linkPos", linkPos);
    s.sync("linkRot", linkRot);
    s.sync("windowPos", windowPos);
    s.sync("windowScale", windowScale);
    s.sync("shadowSize", shadowSize);
    s.sync("hudHeight", hudHeight);
    s.sync("probability", probability);
    s.sync("modelScale", modelScale);
    s.syncenum("sellPriceType", sellPriceType);
    s.sync("sellPrice", sellPrice);
    s.sync("runStartFx", runStartFx);
    s.sync("runLoopFx", runLoopFx);
    s.sync("volume", volume);
    s.sync("pitch", pitch);
    s.syncenum("grade", grade);
    s.sync("combineProb", combineProb);
    s.sync("rebuyProb", rebuyProb);
}

} // namespace game
