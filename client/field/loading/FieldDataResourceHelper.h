#pragma once

#include <string>
#include <vector>

#include "client/app/modules/TaskToken.h"
#include "core/assets/AssetPath.h"
#include "core/settings/BuildSetting.h"
#include "engine/loop/Task.h"

namespace game {

class ChrData;
class FieldData;

// Finds what a field and the people in it are shown and heard with, before anybody sees them.
namespace FieldDataResourceHelper {

// Is told of each asset, some of them several times.
class IVisitor {
public:
    virtual void VisitModel(const ResourcePath& path) = 0;    // of somebody
    virtual void VisitResource(const ResourcePath& path) = 0; // of an effect
    virtual void VisitSound(const SoundPath& path) = 0;
    virtual void VisitBundle(const std::string& /*name*/) {} // of voices

protected:
    ~IVisitor() = default;
};

void visit(IVisitor& visitor, const FieldData& field,
           const RegionSetting& edition = BuildSetting::currentSetting());
void visit(IVisitor& visitor, const ChrData& character);

// The bundles that must be here before the map of that name is loaded, the map's own first.
std::vector<std::string> GetBundlesForLevel(const std::string& level,
                                            const RegionSetting& edition = BuildSetting::currentSetting());

// Loads all that on other threads, so that no first appearance costs a frame. What is missing is passed over.
// A canceled token throws.
Routine ReserveForField(const FieldData* field, TaskToken taskToken);
Routine ReserveForHero(const ChrData* character, TaskToken taskToken);

} // namespace FieldDataResourceHelper
} // namespace game
