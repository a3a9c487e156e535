// Outlines on the ground, seen from above.
#include "client/field/grass/MakeTerrainMesh.h"
#include "client/field/grass/SplinePath.h"
#include "engine/objects/Scenes.h"

namespace game {

static Vector2 fromAbove(const Vector3& place) {
    return {place.x, place.z};
}

// Spreads a fan from the first corner: five corners give three triangles, fewer than three give
// none. The corners must go round a convex outline, or triangles will reach beyond it.
std::vector<MakeTerrainMesh::Triangle> MakeTerrainMesh::TriangulateConvexPolygon(
    const std::vector<Vector2>& convexHullpoints) {
    std::vector<Triangle> triangles;
    for (std::size_t i = 2; i < convexHullpoints.size(); ++i) {
        triangles.push_back({convexHullpoints[0], convexHullpoints[i - 1], convexHullpoints[i]});
    }
    return triangles;
}

// Takes the control points of each path as corners in their given order, joined by straight lines.
std::vector<MakeTerrainMesh::Triangle> MakeTerrainMesh::MakeTraianglesFromMaskPoly() {
    std::vector<Triangle> all;
    for (const SplinePath* path : Scenes::all<SplinePath>()) {
        std::vector<Vector2> corners;
        for (const SceneObject* each : path->controlPoints()) corners.push_back(fromAbove(each->position()));
        const std::vector<Triangle> triangles = TriangulateConvexPolygon(corners);
        all.insert(all.end(), triangles.begin(), triangles.end());
    }
    return all;
}

// Twice the signed area of the triangle: the sign tells on which side of the line p2-p3 the point
// p1 lies, and 0 means on it.
float MakeTerrainMesh::sign(const Vector2& p1, const Vector2& p2, const Vector2& p3) {
    return (p1.x - p3.x) * (p2.y - p3.y) - (p2.x - p3.x) * (p1.y - p3.y);
}

bool MakeTerrainMesh::PointInTriangle(const Vector2& pt, const Vector2& v1, const Vector2& v2,
                                      const Vector2& v3) {
    const float d1 = sign(pt, v1, v2), d2 = sign(pt, v2, v3), d3 = sign(pt, v3, v1);
    const bool isRight = d1 < 0 || d2 < 0 || d3<0, isLeft = d1> 0 || d2 > 0 || d3 > 0;
    // Inside, the signs never mix, whichever way round the corners go. A point on an edge gives 0
    // and counts as inside.
    return !(isRight && isLeft);
}

std::vector<Vector2> MakeTerrainMesh::GetColliderVertexPositions(const BoxCollider& col) {
    std::vector<Vector2> corners;
    // The first corner comes again at the end to close the outline, so there are five points.
    for (const auto& [x, z] : {Vector2{-1, -1}, {1, -1}, {1, 1}, {-1, 1}, {-1, -1}}) {
        const Vector3 corner = col.center + Vector3::Scale(col.size, {x / 2, 0, z / 2});
        corners.push_back(fromAbove(col.object()->toWorld(corner)));
    }
    return corners;
}

} // namespace game
