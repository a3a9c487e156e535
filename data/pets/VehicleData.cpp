/*
 * Maps one vehicle row in two ways: cells takes the columns of a CSV line in sequence, while sync
 * exchanges the same members under names. A new field needs a line in both, and in cells its place
 * has to match the column order of the sheet.
 */
#include "data/pets/VehicleData.h"

#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

bool VehicleData::cells(CSVCells& c) {
    c(id);
    // An empty id ends the row here, so the other members keep what they held.
    if (id.empty()) return false;
    c(groups);
    c(model);
    c(icon);
    c(moveSpeed);
    c(recoverySpeed);
    // The value passed beside a field is separate from its initializer in the header: maxFatigue
    // has 100 here and 0 there, grade has C here and None there.
    c(maxFatigue, 100);
    c(linkbone);
    c(rideani);
    c(linkPos, Vec3::zero);
    c(linkRot, Vec3::zero);
    c(windowPos, Vec3::zero);
    c(windowScale, 1);
    c(shadowSize, 2);
    c(hudHeight, 2);
    c(probability, 1);
    c(modelScale, 1);
    c(sellPriceType, RewardType::Topaz);
    c(sellPrice, 1);
    c(runStartFx);
    c(runLoopFx);
    c(volume, 1);
    c(pitch, 1);
    c(grade, GradeType::C);
    c(combineProb);
    c(rebuyProb);
    return true;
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
