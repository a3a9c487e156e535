/*
 * Keeps the files of downloaded pictures, and a text list of them, in the documents folder.
 * loadIndex reads the list record by record and drops outdated pictures with their files;
 * saveIndex writes it anew. Only address, kind, key and access time are stored, so textures,
 * downloads and waiting images do not outlast the program.
 */
#include "client/widgets/pictures/DownloadInfoUnit.h"

#include <optional>
#include <system_error>

#include "client/ui/helpers/Helper.h"
#include "core/generic/EnumUtil.h"
#include "core/text/Base64.h"
#include "core/text/Format.h"
#include "core/text/NumberText.h"
#include "core/text/TextUtil.h"
#include "core/time/TimeUtil.h"
#include "core/tools/FileUtil.h"

namespace game {

namespace fs = std::filesystem;

static constexpr const char* IDIndexsFileName = "TDindexfile.txt";
static constexpr uint32_t OldFileOffsetSec = 7 * 24 * 60 * 60;

fs::path DownloadedPictures::fileOf(const std::string& key) {
    return Helper::PathForDocumentsFile(key + ".tmp");
}
void DownloadedPictures::remove(const std::string& key) {
    // With an error code a missing file does not throw.
    std::error_code isMissing;
    fs::remove(fileOf(key), isMissing);
}

// --- The list: "address/kind/key/time;address/kind/key/time" ---

// The address may itself contain the sign between the parts, so the others are taken from the end.
static std::string_view takeLast(std::string_view& record) {
    // Cuts the last part off record itself, so repeated calls walk backwards: "ab/c/GuildMark/k/9"
    // yields 9, k and GuildMark, and leaves "ab/c". Base64 uses '/' too, hence the search from the
    // end.
    const std::size_t at = record.rfind('/');
    if (at == std::string_view::npos) throw FormatException("The record is too short");
    const std::string_view part = record.substr(at + 1);
    record = record.substr(0, at);
    return part;
}

static std::pair<std::string, DownloadInfoUnit> read(std::string_view record) {
    DownloadInfoUnit unit;
    // These calls must stay in the order time, key, kind; what is left after them is the address.
    unit.accessTimeUSec = parse<uint32_t>(takeLast(record));
    std::string key(takeLast(record));
    DownloadedPictures::fileOf(key); // throws for a name that leads out of the folder
    unit.eType = EnumUtil<TextureDownloadType>::Parse(takeLast(record), true);
    const auto address = fromBase64(record);
    if (!address) throw FormatException("The address is damaged");
    unit.resUrl.assign(address->begin(), address->end());
    return {std::move(key), std::move(unit)};
}

DownloadInfoUnits DownloadedPictures::loadIndex() {
    DownloadInfoUnits units;
    const fs::path file = Helper::PathForDocumentsFile(IDIndexsFileName);
    if (!fs::exists(file)) return units;
    const std::string text = FileUtil::readText(file);
    for (const std::string_view record : split(text, ';')) {
        // The try stands inside the loop, so a damaged record costs only itself.
        try {
            auto [key, unit] = read(record);
            // A time that is still to come counts as long ago.
            if (TimeUtil::GetCurrentUSec() - unit.accessTimeUSec > OldFileOffsetSec) {
                // The difference is unsigned: a time ahead of the clock wraps round to a number
                // far above 604800, the seconds in a week.
                remove(key);
            } else {
                // If a key occurs twice, the first record stays.
                units.emplace(std::move(key), std::move(unit));
            }
        } catch (const Exception&) { // the picture is new when it is next asked for
        }
    }
    return units;
}

void DownloadedPictures::saveIndex(const DownloadInfoUnits& units) {
    std::string text;
    for (const auto& [key, unit] : units) {
        // Base64 has no ';', so an address may contain one without splitting its record. The key
        // is written as it is and must hold neither ';' nor '/'.
        const std::vector<uint8_t> address(unit.resUrl.begin(), unit.resUrl.end());
        if (!text.empty()) text += ';';
        text += format("{0}/{1}/{2}/{3}", toBase64(address), unit.eType, key, unit.accessTimeUSec);
    }
    FileUtil::writeText(Helper::PathForDocumentsFile(IDIndexsFileName), text);
}

} // namespace game
