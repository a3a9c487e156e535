#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "client/field/landscape/FieldDrawing.h"
#include "client/field/landscape/FieldWay.h"
#include "client/field/landscape/Land.h"
#include "engine/objects/SceneObject.h"
#include "engine/scene/Renderer.h"

namespace game {

// A field as players see it, made from its drawing: the ground in tiles, what stands on it, and a forest
// around it. What may hide somebody, trees and buildings, are objects of their own. They show its meshes, so
// it must outlive them.
class Landscape {
public:
    // Without tufts somebody else lets the grass grow.
    Landscape(std::string_view drawing, SceneObject* parent, const Soil& soil = {}, bool hasTufts = true);

private:
    void addTile(int x, int z);
    void addThing(Shape& tile, int x, int z);
    void addForest(Shape& tile, int x, int z) const;
    void addEdge(Shape& tile, int x, int z) const;
    void addTree(int x, int z);
    void addPosts(int x, int z);
    void addCliff(Shape& tile, int x, int z) const;
    void addRock(Shape& tile, int x, int z) const;
    void addWall(Shape& tile, int x, int z) const;
    void addWood(Shape& tile, int x, int z) const;
    void addBuilding(int x, int z);
    static void mayHide(SceneObject& object, float radius, float height);

    Mesh* keep(Shape shape);
    SceneObject* show(const char* name, Mesh* mesh, const Vector3& place);

    const Soil soil_;
    const FieldDrawing drawing_;
    const FieldWay way_;
    const Land land_;
    SceneObject* const parent_;
    const bool hasTufts_;
    Material paint_;
    std::vector<std::unique_ptr<Mesh>> meshes_;
    std::vector<Mesh*> firs_, leafTrees_;
    Mesh* const posts_;
    const Shape wall_;
};

} // namespace game
