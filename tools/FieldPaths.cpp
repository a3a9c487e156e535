// Makes the files that battles need to walk on a field, from a drawing of its ground, and shows paths on it.

#include <algorithm>
#include <filesystem>
#include <iostream>

#include "core/text/TextUtil.h"
#include "core/tools/FileUtil.h"
#include "data/paths/PathFinder.h"
#include "tools/RunTool.h"

namespace game {
namespace {

// Turns a drawing into the collision grid and jump map that the path search works with, and either
// saves both or prints a path over the drawing. Both commands go through Ground, whose constructor
// does all the reading and precomputing, so the jump map is complete before it is saved or
// searched. A cell's column counts along its line, its row counts the lines that are not empty.
constexpr auto usage = R"(FieldPaths make DRAWINGS FOLDER
    Reads each drawing (Village.txt) in the folder DRAWINGS and writes the files of that field:
    FOLDER/cab_collisiondata/Village.bytes, FOLDER/cab_precomputemap/Village.bytes

FieldPaths show DRAWING FROM TO
    Prints the drawing with the path between two cells, each given as column,row: 3,12. Free ground is shown as
    a dot, the path as stars.

A drawing has a line for each row of cells: 0 is free ground, anything else is in the way.
)";

// A field's ground and the jump map for it.
struct Ground {
    // The views in rows point into text, so a copy of this object would still look at the text of
    // the first one.
    explicit Ground(const std::filesystem::path& drawing) : text(FileUtil::readText(drawing)) {
        for (std::string_view row : split(text, '\n')) { // as the client reads it
            // Otherwise the CR would become one more cell, in the way, at the end of each row. It
            // goes before the test for emptiness, so that a line with nothing but a CR is dropped
            // too.
            if (row.ends_with('\r')) row.remove_suffix(1);
            if (!row.empty()) rows.push_back(row);
        }
        grid = std::make_shared<CollisionData>(rows);
        jumps = std::make_shared<JPSPlus::PrecomputeMap>(grid);
        jumps->CalculateMap();
    }

    std::string text;
    std::vector<std::string_view> rows;
    std::shared_ptr<CollisionData> grid;
    std::shared_ptr<JPSPlus::PrecomputeMap> jumps;
};

void write(const std::filesystem::path& path, const std::vector<uint8_t>& bytes) {
    std::filesystem::create_directories(path.parent_path());
    FileUtil::writeText(path, {reinterpret_cast<const char*>(bytes.data()), bytes.size()});
}

int make(const std::filesystem::path& drawings, const std::filesystem::path& folder) {
    for (const auto& entry : std::filesystem::directory_iterator(drawings)) {
        if (entry.path().extension() != ".txt") continue;
        const Ground ground(entry.path());
        const std::string name = entry.path().stem().string() + ".bytes";
        write(folder / "cab_collisiondata" / name, ground.grid->Save());
        write(folder / "cab_precomputemap" / name, ground.jumps->SaveMap());
    }
    return 0;
}

int show(const std::filesystem::path& drawing, const Tuple2& from, const Tuple2& to) {
    const Ground ground(drawing);
    std::vector<GridPos> path;
    if (!JPSPlus::PathFinder(drawing.stem().string(), ground.jumps)
             .GetPath({from.x, from.y}, {to.x, to.y}, path, false)) {
        std::cerr << "No path leads there\n";
        return 1;
    }
    std::vector<std::string> shown(ground.rows.begin(), ground.rows.end());
    for (std::string& row : shown) {
        // Rows may be shorter than the grid. Filling them up to its width lets the path's cells be
        // used as indices below.
        row.resize(ground.grid->w(), ' ');
        std::ranges::replace(row, '0', '.');
    }
    for (const GridPos cell : path) shown[cell.Y][cell.X] = '*';
    // The ends are marked after the stars, which would otherwise cover them if the path contains
    // its ends.
    shown[from.y][from.x] = 'A';
    shown[to.y][to.x] = 'B';
    for (const std::string& row : shown) std::cout << row << '\n';
    return 0;
}

// The number of arguments is tested before args[0] is read, so a call without any prints the usage
// and returns 2.
int run(const std::vector<std::string>& args) {
    if (args.size() == 3 && args[0] == "make") return make(args[1], args[2]);
    if (args.size() == 4 && args[0] == "show") return show(args[1], Tuple2(args[2]), Tuple2(args[3]));
    std::cerr << usage;
    return 2;
}

} // namespace
} // namespace game

int main(int count, char** arguments) {
    return game::runTool(count, arguments, game::run);
}
