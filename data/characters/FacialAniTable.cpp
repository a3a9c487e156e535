/*
 * Reads facial animations, each a group, a name and up to three textures with durations, from CSV
 * lines, and writes and synchronizes them in the same field order. After a load the table builds
 * an index from group to name to row. That index holds pointers to the table's rows, so it is
 * emptied and filled anew each time.
 */
#include "data/characters/FacialAniTable.h"

#include "core/text/TextUtil.h"
#include "data/csv/CSVLineReader.h"
#include "data/csv/CSVWriter.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {
constexpr int32_t textureCount = 3;
}

void TexEntry::sync(ISynchronizer& s) {
    s.sync("tex", tex);
    s.sync("duration", duration);
}

void FacialAni::SetId(std::string value) {
    // "elf.smile" gives group "elf" and name "smile"; parts after the second are dropped, and
    // without a dot the name is empty.
    const std::vector<std::string_view> parts = split(value, '.');
    group = parts[0];
    name = parts.size() > 1 ? parts[1] : "";
}

bool FacialAni::Set(CSVLineReader& reader) {
    group = reader.Next();
    name = reader.Next();
    texlist = reader.ParseMulti(textureCount, [&] {
        const TexturePath tex = reader.ParseTexture();
        return TexEntry{tex, reader.ParseFloat()};
    });
    // Entries without a texture go only after parsing, so gaps close up: A, none, B becomes A, B.
    std::erase_if(texlist, [](const TexEntry& entry) { return !entry.tex; });
    return !group.empty();
}

void FacialAni::Write(CSVWriter& writer) const {
    writer.ParseString(group);
    writer.ParseString(name);
    writer.ParseMulti(textureCount, texlist, [&](const Maybe<TexEntry>& entry) {
        writer.ParseTexture(entry->tex);
        writer.ParseFloat(entry.present(), [&] { return entry->duration; });
    });
}

void FacialAni::sync(ISynchronizer& s) {
    s.sync("group", group);
    s.sync("name", name);
    s.sync("texlist", texlist);
}

void FacialAniTable::OnPostLoadData(bool) {
    tableByGroup_.clear();
    for (const FacialAni* ani : GetAll()) tableByGroup_[ani->group][ani->name] = ani;
}

} // namespace game
