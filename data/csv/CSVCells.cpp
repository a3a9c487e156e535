/*
 * Lets one list of calls describe a table row for both directions. With a reader_, each call fills
 * its value from the next cells; otherwise it goes through writes, which keeps count of the
 * columns and tells whether the value is to be written. With blank_ set, just the commas of the
 * columns go out, so the columns after them stay in place. As nothing names a column, the order of
 * the calls has to match the order of the columns.
 */
#include "data/csv/CSVCells.h"

#include "core/effects/CameraEffectData.h"
#include "core/effects/CameraShake.h"
#include "core/effects/DefaultMeshes.h"
#include "core/effects/EffectDataOld.h"
#include "core/time/DateTimeOffset.h"
#include "core/time/TimeUtil.h"
#include "data/abilities/BonusAbility.h"
#include "data/items/ItemBuffOpInfo.h"
#include "data/items/models/EquipInfo.h"
#include "data/states/SkillBuffUnit.h"

namespace game {

// The reader is kept in continued_ and not in reader_, so the cell operators do not take cells
// from it.
CSVCells CSVCells::continuing(CSVLineReader& reader) {
    CSVCells c;
    c.continued_ = &reader;
    return c;
}

// Counts the columns even without a writer. A blank row gets its commas right here and the result
// is false, so a caller must write its value only on true, or the columns would be put out twice.
bool CSVCells::writes(int32_t count) {
    column_ += count;
    if (writer_ && blank_) writer_->AddComma(count);
    return writer_ && !blank_;
}

void CSVCells::skip(int32_t count) {
    // For a blank row writes has already added the commas, and its false keeps them from being
    // added again.
    if (writes(count)) writer_->AddComma(count);
    for (; reader_ && count > 0; --count) reader_->Next();
}

// Starts a new line and indents it by that many commas, so that writing goes on below an earlier
// column. It needs a writer.
void CSVCells::nextLine(int32_t column) {
    writer_->NextLine();
    writer_->AddComma(column);
}

void CSVCells::operator()(std::string& value, std::string_view defval) {
    if (reader_) {
        value = reader_->Next();
        // The default stands in for an empty cell when reading. Writing puts out the value itself,
        // even if it equals the default.
        if (value.empty()) value = defval;
    } else if (writes()) {
        writer_->ParseString(value);
    }
}

// Read and written by the operation of that name, which CSVLineReader and CSVWriter both have.
#define GAME_CSV_CELL(Parse, ...)            \
    if (reader_) {                           \
        value = reader_->Parse(__VA_ARGS__); \
    } else if (writes()) {                   \
        writer_->Parse(value);               \
    }
// Defines the operator for a type that takes one cell. The default goes to the reader alone, so it
// has no effect on what is written.
#define GAME_CSV_VALUE(Type, Default, Parse)                 \
    void CSVCells::operator()(Type& value, Default defval) { \
        GAME_CSV_CELL(Parse, defval)                         \
    }
// For asset paths, where the reader also gets a default extension; the writer is given the path
// alone.
#define GAME_CSV_PATH(Path, Parse)                                                        \
    void CSVCells::operator()(Path& value, const Path& defval, std::string_view defExt) { \
        GAME_CSV_CELL(Parse, defval, defExt)                                              \
    }
// For lists that share one cell. The reader is told to split at semicolons, while the writer gets
// no separator and has to use a matching one by itself.
#define GAME_CSV_LIST(T, Parse)                                        \
    void CSVCells::operator()(List<T>& value, const List<T>& defval) { \
        GAME_CSV_CELL(Parse, ';', defval)                              \
    }

// A type listed here needs an operation of the same name in the reader and the writer. Where the
// two names differ, as for SkillBuffUnit, group takes both as pointers.
GAME_CSV_VALUE(Text, const Text&, ParseString)
GAME_CSV_VALUE(int32_t, int32_t, ParseInt)
GAME_CSV_VALUE(uint32_t, uint32_t, ParseUInt)
GAME_CSV_VALUE(int64_t, int64_t, ParseLong)
GAME_CSV_VALUE(uint64_t, uint64_t, ParseULong)
GAME_CSV_VALUE(uint16_t, uint16_t, ParseUShort)
GAME_CSV_VALUE(uint8_t, uint8_t, ParseByte)
GAME_CSV_VALUE(float, float, ParseFloat)
GAME_CSV_VALUE(bool, bool, ParseBool)
GAME_CSV_VALUE(Amount, const Amount&, ParseAmount)
GAME_CSV_VALUE(Maybe<Amount>, const Maybe<Amount>&, ParseAmount)
GAME_CSV_VALUE(Tuple2, const Tuple2&, ParseTuple2)
GAME_CSV_VALUE(Vec3, const Vec3&, ParseVec3)
GAME_CSV_VALUE(Maybe<Vec3>, const Maybe<Vec3>&, ParseVec3)
GAME_CSV_VALUE(Vector3, const Vector3&, ParseVector3)
GAME_CSV_VALUE(RaceType, const RaceType&, ParseRaceType)

GAME_CSV_PATH(TexturePath, ParseTexture)
GAME_CSV_PATH(ResourcePath, ParseResource)
GAME_CSV_PATH(SoundPath, ParseSound)
GAME_CSV_PATH(MaterialPath, ParseMaterial)

GAME_CSV_LIST(std::string, ParseStrList)
GAME_CSV_LIST(int32_t, ParseIntList)
GAME_CSV_LIST(int64_t, ParseLongList)
GAME_CSV_LIST(uint64_t, ParseULongList)
GAME_CSV_LIST(uint8_t, ParseByteList)
GAME_CSV_LIST(float, ParseFloatList)
GAME_CSV_LIST(bool, ParseBoolList)
GAME_CSV_LIST(RaceType, ParseRaceList)
GAME_CSV_LIST(TexturePath, ParseTexList)

void CSVCells::operator()(List<Vec3>& value) {
    // These lists pass no arguments, so the reader's own separator and default apply.
    GAME_CSV_CELL(ParseVec3List)
}
void CSVCells::operator()(List<Vector3>& value) {
    GAME_CSV_CELL(ParseVector3List)
}

// For a value spread over several columns. The reader takes no count, so count must equal the
// number of columns that the two operations handle; otherwise column_ and the commas of a blank
// row would no longer fit the other rows.
template <class T>
void CSVCells::group(Maybe<T>& value, int32_t count, Maybe<T> (CSVLineReader::*read)(),
                     void (CSVWriter::*write)(const Maybe<T>&)) {
    if (reader_) {
        value = (reader_->*read)();
    } else if (writes(count)) {
        (writer_->*write)(value);
    }
}

void CSVCells::operator()(Maybe<CameraShake>& value) {
    group(value, 4, &CSVLineReader::ParseCameraShake, &CSVWriter::ParseCameraShake);
}
void CSVCells::operator()(Maybe<CameraEffectData>& value) {
    group(value, 3, &CSVLineReader::ParseCameraEffectData, &CSVWriter::ParseCameraEffectData);
}
void CSVCells::operator()(Maybe<EffectDataOld>& value) {
    group(value, 10, &CSVLineReader::ParseEffectData, &CSVWriter::ParseEffectData);
}
void CSVCells::operator()(Maybe<EquipInfo>& value) {
    group(value, 7, &CSVLineReader::ParseEquipInfo, &CSVWriter::ParseEquipInfo);
}
void CSVCells::operator()(Maybe<DefaultMeshes>& value) {
    group(value, 7, &CSVLineReader::ParseDefaultMeshes, &CSVWriter::ParseDefaultMeshes);
}
void CSVCells::operator()(Maybe<BonusAbility>& value) {
    group(value, 2, &CSVLineReader::ParseBonusAbility, &CSVWriter::ParseBonusAbility);
}
void CSVCells::operator()(Maybe<SkillBuffUnit>& value) {
    // Two columns, so a blank row gets two commas here.
    group(value, 2, &CSVLineReader::ParseSkillBuffUnit, &CSVWriter::ParseSkillBuffOpInfo);
}
void CSVCells::operator()(Maybe<ItemBuffOpInfo>& value) {
    group(value, 3, &CSVLineReader::ParseItemBuffOpInfo, &CSVWriter::ParseItemBuffOpInfo);
}

void CSVCells::operator()(Maybe<Duration>& value) {
    if (reader_) {
        value = reader_->ParseDuration();
    } else if (writes()) {
        // The unit's letter is picked by the enum's number, so the order of the types has to stay
        // seconds, minutes, hours, days from 0 on: 30 with type 1 becomes 30m. An absent duration
        // leaves the cell empty.
        writer_->ParseRaw(value.present() ? toText(value->num) + "smhd"[static_cast<int32_t>(value->type)]
                                          : "");
    }
}

void CSVCells::dateTime(DateTimeOffset& value, bool endTime) {
    if (reader_) {
        value = reader_->ParseDateTime(endTime);
    } else if (writes()) {
        // A default-constructed time stands for none and gives an empty cell. Others are written
        // in local time; endTime matters just for reading.
        writer_->ParseRaw(value == DateTimeOffset() ? "" : value.toLocal().text("yyyy-MM-dd HH:mm:ss"));
    }
}

void CSVCells::gameDay(int32_t& value, int32_t defval) {
    if (reader_) {
        value = reader_->ParseGameDay(defval);
    } else if (writes()) {
        // Written as a local date and time, not as the day's number. There is no empty form, so a
        // value equal to defval is written out as a date too.
        writer_->ParseRaw(TimeUtil::convertGameDayToLocalDateTime(value).text("yyyy-MM-dd HH:mm:ss"));
    }
}

} // namespace game
