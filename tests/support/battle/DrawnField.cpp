/*
 * Computes a collision grid and its jump map from drawn rows and serves both through the
 * process-wide Data::binaryProvider. The destructor puts back the provider found at construction,
 * so fields that overlap must end in reverse order.
 */
#include "tests/support/battle/DrawnField.h"

#include "data/field/CollisionData.h"
#include "data/framework/Data.h"
#include "data/paths/PrecomputeMap.h"

namespace game {

DrawnField::DrawnField(const std::vector<std::string_view>& rows, float rot)
    : binaryProvider_(Data::binaryProvider) {
    const auto grid = std::make_shared<CollisionData>(rows);
    JPSPlus::PrecomputeMap jumps(grid);
    jumps.CalculateMap();

    data.id = "drawn";
    data.map = "drawn";
    data.sizex = grid->w();
    data.sizez = grid->h();
    // Halved as whole numbers: 5 columns put the middle at 2, not 2.5.
    data.centerPos = Vec3{static_cast<float>(grid->w() / 2), 0, static_cast<float>(grid->h() / 2)};
    data.rot = rot;
    Data::binaryProvider = [cells = grid->Save(), jumps = jumps.SaveMap()](std::string_view bundleName,
                                                                           std::string_view) {
        return bundleName == "cab_collisiondata" ? cells : jumps;
    };
}

DrawnField::~DrawnField() {
    Data::binaryProvider = binaryProvider_;
}

} // namespace game
