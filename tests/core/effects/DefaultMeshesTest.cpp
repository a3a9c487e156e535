/*
 * Checks that a weapon alone does not count as having meshes, while a foot does.
 */
#include "core/effects/DefaultMeshes.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(DefaultMeshes, AWeaponIsNoMesh) {
    DefaultMeshes meshes;
    meshes.weapon = ResourcePath("weapon/staff/staff.prefab");
    EXPECT_FALSE(meshes.hasMeshs());
    meshes.foot = ResourcePath("characters/saint/foot.prefab");
    EXPECT_TRUE(meshes.hasMeshs());
}

} // namespace
} // namespace game
