/*
 * Reads, writes and converts the files that hold the grass of a scene. A current file has a
 * signature, a version, one table of heights and runs of cells that point into it, while an older
 * one is zipped and lists its cells one by one. ReadFile tells them apart by their first bytes,
 * and either reader fills the same members, from which the scene objects are made. Migration reads
 * an older file, packs its cells with GrassRuns and saves the result in place of the old one.
 * Reading and writing must keep to the same order of fields.
 */
#include "client/field/grass/MeshGridInfo.h"

#include <algorithm>
#include <limits>

#include "client/field/grass/GrassRuns.h"
#include "client/field/grass/MakeTerrainMesh.h"
#include "core/log/Logger.h"
#include "core/text/TextUtil.h"
#include "core/tools/FileUtil.h"
#include "engine/assets/Assets.h"
#include "engine/assets/TextAsset.h"
#include "engine/device/Folders.h"
#include "sync/BinaryReader.h"
#include "sync/BinaryWriter.h"

namespace game {

namespace fs = std::filesystem;

namespace {

constexpr auto otherVersion = "> 파일 버젼이 다릅니다.";

// --- Reading ---

Vector3 readVector(BinaryReader& reader) {
    // Declarations in one statement are worked out from left to right, so x, y and z come in the
    // order of the file. Arguments of a function call would have no fixed order.
    const auto x = reader.Read<float>(), y = reader.Read<float>(), z = reader.Read<float>();
    return {x, y, z};
}

// Reads a count of things, each of which takes at least so many bytes of the file.
std::size_t readCount(BinaryReader& reader, std::size_t bytes) {
    const auto count = reader.Read<int32_t>();
    if (count < 0) throw FormatException("A count is negative");
    // Checked before memory is taken for the list, so a damaged count cannot ask for a huge one.
    // Dividing avoids a product that could overflow: with 100 bytes left and 32 for each thing, 3
    // pass and 4 do not.
    if (static_cast<std::size_t>(count) > reader.remaining() / bytes) throw EndOfStreamException();
    return static_cast<std::size_t>(count);
}

// Copies the bytes as they stand. T must therefore be a plain type that looks the same in the file
// as in memory.
template <class T>
std::vector<T> readList(BinaryReader& reader) {
    std::vector<T> list(readCount(reader, sizeof(T)));
    const auto bytes = reader.ReadBytes(list.size() * sizeof(T));
    std::ranges::copy(bytes, reinterpret_cast<uint8_t*>(list.data()));
    return list;
}

// Seven fields of 4 bytes make 28, and the count of the list that follows adds 4. It is the least
// a section can take, which readCount needs.
constexpr std::size_t headerSize = 32; // of a section, in bytes

MeshGridInfo::MeshInfo readHeader(BinaryReader& reader) {
    MeshGridInfo::MeshInfo info;
    info.m_startPos = readVector(reader);
    info.m_width = reader.Read<int32_t>();
    info.m_height = reader.Read<int32_t>();
    info.m_cellSize.x = reader.Read<float>();
    info.m_cellSize.y = reader.Read<float>();
    // Multiplied in 64 bits, since 65536 by 65536 would wrap round in 32. Two negative sides give
    // a positive product, hence the separate checks of the sides.
    const int64_t cells = int64_t{info.m_width} * info.m_height;
    if (info.m_width < 0 || info.m_height < 0 || cells > MeshGridInfo::maxCells) {
        throw FormatException("A section of grass cannot be so large");
    }
    return info;
}

// Runs of cells with the same height. Adds the number of their blades to `blades`.
std::vector<uint16_t> readRuns(BinaryReader& reader, std::size_t heights, int64_t& blades) {
    std::vector<uint16_t> runs = readList<uint16_t>(reader);
    if (runs.size() % 2 != 0) throw FormatException("A run of grass has no length");
    for (std::size_t i = 0; i < runs.size(); i += 2) {
        // Indexes start at 1, so with 3 heights the index 3 is still good. Checking here means
        // that GetHeightValue will not throw later, while the meshes are made.
        if (runs[i] > heights) throw FormatException("A run of grass has an unknown height");
        if (runs[i] != MeshGridInfo::NULL_INDEX) blades += runs[i + 1];
    }
    // The sum runs on through all sections of a file, so the limit holds for the whole file.
    if (blades > MeshGridInfo::maxBlades) throw FormatException("There is too much grass");
    return runs;
}

std::vector<VertInfo> readCells(BinaryReader& reader, int32_t expected) {
    // An unused cell takes one byte, its flag, and a used one takes five. So one byte is the least
    // to count with.
    std::vector<VertInfo> cells(readCount(reader, 1));
    if (std::ssize(cells) != expected) throw FormatException("A section of grass lacks cells");
    for (VertInfo& each : cells) {
        each.isUse = reader.Read<uint8_t>() != 0;
        if (each.isUse) each.height = reader.Read<float>();
    }
    return cells;
}

bool isCurrent(std::span<const uint8_t> file) {
    const std::string_view signature = MeshGridInfo::FILE_SIGNATURE;
    return file.size() >= signature.size() && std::equal(signature.begin(), signature.end(), file.begin());
}

// Expects that isCurrent has accepted the file. A file that ends right after the signature counts
// as an unknown version, too.
bool hasKnownVersion(std::span<const uint8_t> file) {
    const std::size_t place = MeshGridInfo::FILE_SIGNATURE.size();
    if (file.size() > place && file[place] == MeshGridInfo::FILE_VERSION) return true;
    Logger::Error(otherVersion);
    return false;
}

// --- Writing ---

void write(BinaryWriter& writer, const Vector3& place) {
    for (const float each : {place.x, place.y, place.z}) writer.Write(each);
}

template <class T>
void writeList(BinaryWriter& writer, const std::vector<T>& list) {
    writer.Write(static_cast<int32_t>(list.size()));
    for (const T each : list) writer.Write(each);
}

void writeCells(BinaryWriter& writer, const std::vector<VertInfo>& cells) {
    writer.Write(static_cast<int32_t>(cells.size()));
    for (const VertInfo& each : cells) {
        writer.Write(static_cast<uint8_t>(each.isUse));
        if (each.isUse) writer.Write(each.height);
    }
}

// New heights are added to the table given, so sections packed one after another share it.
std::vector<uint16_t> pack(const std::vector<VertInfo>& cells, std::vector<float>& heightTable) {
    GrassRuns runs(heightTable);
    for (const VertInfo& each : cells) runs.add(each);
    return runs.finish();
}

} // namespace

// Finds the place of a height in the table, or appends it, and returns that place plus 1. With two
// heights there, one that equals neither goes to place 2 and gets the index 3. Heights that
// IsEqualsValue takes for the same share the entry of the first one.
int32_t MeshGridInfo::GetHeightIndex(std::vector<float>& table, float height) {
    const auto isIt = [height](float each) { return IsEqualsValue(each, height); };
    const auto at = std::ranges::find_if(table, isIt) - table.begin();
    if (at == std::ssize(table)) {
        // A run stores its index in 16 bits. Place 65534 gives 65535, which just fits, and the
        // next one would not.
        if (at == std::numeric_limits<uint16_t>::max()) {
            throw InvalidOperationException("Grass grows at too many heights");
        }
        table.push_back(height);
    }
    return static_cast<int32_t>(at) + 1;
}

// The way back from GetHeightIndex: index 1 is the first entry of the table.
float MeshGridInfo::GetHeightValue(std::span<const float> table, int32_t index) {
    if (index == NULL_INDEX) return NULL_HEIGHT;
    if (index < 0 || index > std::ssize(table)) throw ArgumentException("Grass has no such height");
    return table[static_cast<std::size_t>(index) - 1];
}

// A file in the grass folder goes before the asset of the same name. The asset is read as a
// current file, without a look at its signature.
bool MeshGridInfo::ReadFile(const std::string& sceneName) {
    const fs::path folder = MakeTerrainMesh::grassFolder(), path = folder / (sceneName + ".zip");
    if (!fs::exists(path)) {
        const auto* const own = Assets::find<TextAsset>("fields/grass/" + sceneName);
        if (own) {
            read(own->bytes());
        } else {
            Logger::Error("File Not found:" + path.string());
        }
        return own;
    }
    const std::vector<uint8_t> file = FileUtil::readBytes(path);
    // The content decides and not the name, because a migrated file is no archive but is still
    // called .zip.
    const bool isNew = isCurrent(file);
    if (isNew) {
        read(file);
    } else {
        const fs::path out = folder / "out";
        if (!MakeTerrainMesh::UnzipFile(path, out)) return false;
        readLegacy(FileUtil::readBytes(out / "bin" / (sceneName + ".dat")));
    }
    Logger::Log(format("> Load filePath:{0}, isZipFile={1}", path.string(), !isNew));
    return true;
}

void MeshGridInfo::read(std::span<const uint8_t> file) {
    hasKnownVersion(file); // another one is read all the same
    BinaryReader reader(file);
    reader.ReadBytes(FILE_SIGNATURE.size() + 1);
    std::vector<float> heights = readList<float>(reader);
    const Vector3 start = readVector(reader);
    std::vector<MeshInfo> sections(readCount(reader, headerSize));
    int64_t blades = 0;
    for (MeshInfo& each : sections) {
        each = readHeader(reader);
        each.m_grassBuffer = readRuns(reader, heights.size(), blades);
    }
    // The members change only now, after everything was read. If reading throws, the grid keeps
    // what it had.
    m_heightTable = std::move(heights);
    m_startPos = start;
    m_meshInfoList = std::move(sections);
}

void MeshGridInfo::readLegacy(std::span<const uint8_t> file) {
    BinaryReader reader(file);
    const Vector3 start = readVector(reader);
    std::vector<MeshInfo> sections(readCount(reader, headerSize));
    for (MeshInfo& each : sections) {
        each = readHeader(reader);
        // Having this list is what sends the section to AddLegacyGrass later on.
        each.m_vertInfoList = readCells(reader, each.m_width * each.m_height);
    }
    // Older cells carry their own heights, so a table from an earlier file must not stay.
    m_heightTable.reset();
    m_startPos = start;
    m_meshInfoList = std::move(sections);
}

// The older form leaves out signature, version and table and begins with the start position. The
// sections must already hold the data of the chosen form: cells for the older one, runs for the
// current one.
void MeshGridInfo::Save(const fs::path& filePath, bool legacyDataType,
                        const std::vector<float>& heightTable) const {
    Logger::Log("Saved filePath:" + filePath.string());
    BinaryWriter writer;
    if (!legacyDataType) {
        for (const char each : FILE_SIGNATURE) writer.Write(static_cast<uint8_t>(each));
        writer.Write(FILE_VERSION);
        writeList(writer, heightTable);
    }
    write(writer, m_startPos);
    writer.Write(static_cast<int32_t>(m_meshInfoList.size()));
    for (const MeshInfo& each : m_meshInfoList) {
        write(writer, each.m_startPos);
        writer.Write(each.m_width);
        writer.Write(each.m_height);
        writer.Write(each.m_cellSize.x);
        writer.Write(each.m_cellSize.y);
        legacyDataType ? writeCells(writer, each.m_vertInfoList)
                       : writeList(writer, each.m_grassBuffer.get());
    }
    const std::vector<uint8_t> bytes = writer.release();
    // The length is given along with the bytes, so a zero among them does not end the text.
    FileUtil::writeText(filePath, {reinterpret_cast<const char*>(bytes.data()), bytes.size()});
}

// --- Older files become new ones ---

std::vector<MeshGridInfo::MigrationFilePath> MeshGridInfo::GetMigrationFilePaths(const std::string& dirPath) {
    const fs::path folder = Folders::working / toLower(dirPath), out = folder / "out";
    if (!fs::is_directory(folder)) return {};
    std::vector<MigrationFilePath> paths;
    for (const fs::directory_entry& entry : fs::directory_iterator(folder)) {
        const fs::path& path = entry.path();
        if (!entry.is_regular_file() || toLower(path.extension().string()) != ".zip") continue;
        const std::vector<uint8_t> file = FileUtil::readBytes(path);
        if (isCurrent(file)) {
            // One current file of another version calls off the migration of the whole folder.
            // Since paths are gathered before anything is saved, no file has been replaced by
            // then.
            if (!hasKnownVersion(file)) return {};
        } else if (MakeTerrainMesh::UnzipFile(path, out)) {
            paths.push_back({out / "bin" / (path.stem().string() + ".dat"), path});
        }
    }
    return paths;
}

// May be run again: files already converted are recognised by their signature and passed over. It
// also returns true when there was nothing to convert.
bool MeshGridInfo::Migration(const std::string& dirPath) {
    for (const auto& [from, to] : GetMigrationFilePaths(dirPath)) {
        MeshGridInfo grid;
        grid.readLegacy(FileUtil::readBytes(from));
        // Each file gets a table of its own. It is complete only after the last section is packed,
        // so Save has to come after the loop.
        std::vector<float> heights;
        for (MeshInfo& each : grid.m_meshInfoList) {
            each.m_grassBuffer = pack(each.m_vertInfoList, heights);
            each.m_vertInfoList.reset();
        }
        grid.Save(to, false, heights);
        Logger::Log("새로운 파일 완성: " + to.string());
    }
    return true;
}

} // namespace game
