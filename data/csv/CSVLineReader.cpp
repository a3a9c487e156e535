/*
 * Turns the text of table cells into typed values. The parsers take cells from left to right
 * through Next(), so the order of calls must follow the order of columns. Most return the caller's
 * default for an empty cell and hand other text to the helpers for numbers, enumerations and
 * paths. What is logged about a cell comes from LastValue() and ResrcPosition(), so it has to be
 * told before the next cell is taken. Parsers of several cells read all of them before they decide
 * that the value is absent, which keeps later columns aligned.
 */
#include "data/csv/CSVLineReader.h"

#include <algorithm>
#include <optional>

#include "core/assets/LiteralManager.h"
#include "core/effects/CameraEffectData.h"
#include "core/effects/CameraShake.h"
#include "core/effects/DefaultMeshes.h"
#include "core/effects/EffectDataOld.h"
#include "core/generic/Exception.h"
#include "core/generic/Type.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "core/text/TextUtil.h"
#include "core/time/DateTimeOffset.h"
#include "core/time/DateTimeText.h"
#include "core/time/TimeUtil.h"
#include "data/abilities/BonusAbility.h"
#include "data/csv/MisreadCells.h"
#include "data/items/ItemBuffOpInfo.h"
#include "data/items/models/EquipInfo.h"
#include "data/states/SkillBuffUnit.h"

namespace game {

namespace {

// Real numbers may have their digits in groups, as spreadsheets write them: "1,234.5".
template <class T>
T readNumber(std::string_view text) {
    // Commas are dropped only before the first point: "1,234.5" splits into "1,234" and ".5" and
    // is parsed as "1234.5". Without a point, `whole` is the entire text. Integers go to parse
    // with their commas.
    const std::string_view whole = text.substr(0, text.find('.'));
    if (!std::is_floating_point_v<T> || whole.find(',') == std::string_view::npos) return parse<T>(text);
    return parse<T>(replaceAll(whole, ",", "") + std::string(text.substr(whole.size())));
}

// A % as the last character makes a rate: "12.5%" gives Rate(0.125), but "12.5" gives Point(12.5).
// The product is computed in double and narrowed to float once.
Maybe<Amount> readAmount(std::string_view text) {
    if (!text.ends_with('%')) return Amount::Point(readNumber<float>(text));
    text.remove_suffix(1);
    return Amount::Rate(static_cast<float>(readNumber<double>(text) * 0.01));
}

// `cell` is what the error shows of it.
int32_t readEnum(std::string_view text, const EnumTable& names, std::string_view cell) {
    int32_t value = 0;
    if (names.tryParse(text, true, value)) return value;
    // For a list, `text` is one piece and `cell` the whole cell, so the message shows the failing
    // name among its neighbours.
    throw FormatException(format("ParseEnum failed type:{0} val:{1}", names.type(), cell));
}

// Only logs: the caller keeps the value it has read. `value` is what the cell counts as, while the
// cell itself comes from the reader.
void tellMisread(const CSVLineReader& reader, std::string_view value) {
    if (MisreadCells::areTold)
        Logger::Error(format("{0} {1} errorValue:{2} counts as {3}", MisreadCells::file,
                             reader.ResrcPosition(), reader.LastValue(), value));
}

// "0,5", which counts as 5: what divides digits here are groups of three.
bool hasDecimalComma(std::string_view text) {
    // The bounds test lets the checks below look past the end of the text, where nothing counts as
    // a digit.
    const auto isDigit = [&](std::size_t i) { return i < text.size() && text[i] >= '0' && text[i] <= '9'; };
    for (std::size_t i = text.find(','); i != std::string_view::npos; i = text.find(',', i + 1)) {
        // Exactly three digits must follow: "1,234" passes, "1,23" and "1,2345" do not. Any other
        // character ends a group, so "1,234;5" passes too and whole list cells can be tested.
        const bool isGroup = isDigit(i + 1) && isDigit(i + 2) && isDigit(i + 3) && !isDigit(i + 4);
        // Catches "0,500", which has three digits but no group before them that could be
        // thousands. In "10,500" a digit stands before the zero, so that one passes.
        const bool isBehindZero = i > 0 && text[i - 1] == '0' && (i == 1 || !isDigit(i - 2));
        if (!isGroup || isBehindZero) return true;
    }
    return false;
}

// After a cell with real numbers.
void tellDecimalComma(const CSVLineReader& reader) {
    // The flag comes first, so cells are not scanned when nothing would be logged. For "0,5" the
    // message says that it counts as "05".
    if (MisreadCells::areTold && hasDecimalComma(reader.LastValue()))
        tellMisread(reader, replaceAll(reader.LastValue(), ",", ""));
}

template <class Vector>
List<Vector> readVectors(std::string_view text) {
    // The cell is one flat run of numbers between semicolons; nothing in it marks where a vector
    // ends, so the grouping is left to inThrees.
    if (text.empty()) return {};
    std::vector<float> numbers;
    for (const std::string_view piece : split(text, ';')) numbers.push_back(readNumber<float>(piece));
    return CSVLineReader::inThrees<Vector>(numbers);
}

bool hasExtension(std::string_view path) {
    // Only the part behind the last slash counts, so a dot in a folder name is no extension.
    // Without a slash, rfind gives npos, and npos + 1 wraps to 0, which keeps the whole path. A
    // name whose first dot is its last character has no extension either.
    const std::string_view name = path.substr(path.rfind('/') + 1);
    const std::size_t dot = name.find('.');
    return dot != std::string_view::npos && dot + 1 != name.size();
}

// Cells that name the same asset share its path.
template <class Path>
Path sharedPath(std::string_view text) {
    // While there is no LiteralManager, each call builds a path of its own.
    return LiteralManager::Instance ? LiteralManager::Instance->Get<Path>(text) : Path(std::string(text));
}
// Material paths bypass LiteralManager and are built anew for each cell.
template <>
MaterialPath sharedPath(std::string_view text) {
    return MaterialPath(std::string(text));
}

template <class Path>
Path readPath(std::string_view text, std::string_view defExt) {
    // With ".png" as `defExt`, "icon" becomes "icon.png" and "icon.jpg" stays. Callers must rule
    // out empty text, which would turn into the bare extension.
    if (hasExtension(text)) return sharedPath<Path>(text);
    return sharedPath<Path>(std::string(text).append(defExt));
}

// These overloads let the templates below pick the check by the type of path. They dereference
// ResourceChecker, so callers test it for null first.
void check(const TexturePath& path, std::string_view csvPosition) {
    CSVLineReader::ResourceChecker->checkTexture(path, csvPosition);
}
void check(const ResourcePath& path, std::string_view csvPosition) {
    CSVLineReader::ResourceChecker->checkResource(path, csvPosition);
}
void check(const SoundPath& path, std::string_view csvPosition) {
    CSVLineReader::ResourceChecker->checkAudio(path, csvPosition);
}
void check(const MaterialPath& path, std::string_view csvPosition) {
    CSVLineReader::ResourceChecker->checkMaterial(path, csvPosition);
}

} // namespace

// The comma check is for real numbers only, because readNumber removes commas from no other type.
// It needs LastValue() to be still the cell taken here.
template <class T>
T CSVLineReader::parseNumber(T defval) {
    const std::string_view text = Next();
    if (text.empty()) return defval;
    const T value = readNumber<T>(text);
    if (std::is_floating_point_v<T>) tellDecimalComma(*this);
    return value;
}

int32_t CSVLineReader::ParseInt(int32_t defval) {
    return parseNumber(defval);
}
uint32_t CSVLineReader::ParseUInt(uint32_t defval) {
    return parseNumber(defval);
}
int64_t CSVLineReader::ParseLong(int64_t defval) {
    return parseNumber(defval);
}
uint64_t CSVLineReader::ParseULong(uint64_t defval) {
    return parseNumber(defval);
}
uint16_t CSVLineReader::ParseUShort(uint16_t defval) {
    return parseNumber(defval);
}
uint8_t CSVLineReader::ParseByte(uint8_t defval) {
    return parseNumber(defval);
}
float CSVLineReader::ParseFloat(float defval) {
    return parseNumber(defval);
}

Text CSVLineReader::ParseString(const Text& defval) {
    const std::string_view text = Next();
    return text.empty() ? defval : Text(text);
}

bool CSVLineReader::ParseBool(bool defval) {
    const std::string_view text = Next();
    if (text.empty()) return defval;
    // Only "true", in any case, gives true. "false" and "0" are quietly false; other text, such as
    // "1" or "yes", is false as well but gets logged.
    const bool value = equalsIgnoreCase(text, "true");
    if (!value && !equalsIgnoreCase(text, "false") && text != "0") tellMisread(*this, "FALSE");
    return value;
}

Maybe<Amount> CSVLineReader::ParseAmount(const Maybe<Amount>& defval) {
    const std::string_view text = Next();
    if (text.empty()) return defval;
    const Maybe<Amount> value = readAmount(text);
    // Percentages are covered too: "0,5%" is read as 5%, thus Rate(0.05), and logged.
    tellDecimalComma(*this);
    return value;
}

Tuple2 CSVLineReader::ParseTuple2(Tuple2 defval) {
    const std::string_view text = Next();
    if (text.empty()) return defval;
    std::vector<int32_t> numbers;
    for (const std::string_view piece : split(text, ';')) numbers.push_back(parse<int32_t>(piece));
    // "3;7" gives {3, 7}, and a single "5" gives {5, 5}. Pieces after the second are parsed but
    // dropped.
    return {numbers.front(), numbers.size() > 1 ? numbers[1] : numbers.front()};
}

Maybe<Vec3> CSVLineReader::ParseVec3(const Maybe<Vec3>& defval) {
    const std::string_view text = Next();
    return text.empty() ? defval : Vec3::Parse(text, defval);
}

Vector3 CSVLineReader::ParseVector3(const Vector3& defval) {
    // The default is passed as a present Vec3, so an empty cell still gives something to
    // dereference.
    return ParseVec3(Vec3{defval.x, defval.y, defval.z})->ToVector3();
}

RaceType CSVLineReader::ParseRaceType(const RaceType& defval) {
    const std::string_view text = Next();
    return text.empty() ? defval : RaceType(std::string(text));
}

int32_t CSVLineReader::ParseEnum(int32_t defval, const EnumTable& names) {
    const std::string_view text = Next();
    // Only an empty cell gives the default; a name that the table cannot parse throws.
    return text.empty() ? defval : readEnum(text, names, text);
}

template <class Path>
Path CSVLineReader::parsePath(const Path& defval, std::string_view defExt) {
    const std::string_view text = Next();
    // The default is returned as it is, with no extension added and no check by ResourceChecker.
    if (text.empty()) return defval;
    const Path path = readPath<Path>(text, defExt);
    if (ResourceChecker) check(path, ResrcPosition());
    return path;
}

TexturePath CSVLineReader::ParseTexture(const TexturePath& defval, std::string_view defExt) {
    return parsePath(defval, defExt);
}
ResourcePath CSVLineReader::ParseResource(const ResourcePath& defval, std::string_view defExt) {
    return parsePath(defval, defExt);
}
SoundPath CSVLineReader::ParseSound(const SoundPath& defval, std::string_view defExt) {
    return parsePath(defval, defExt);
}
MaterialPath CSVLineReader::ParseMaterial(const MaterialPath& defval, std::string_view defExt) {
    return parsePath(defval, defExt);
}

ResourcePath CSVLineReader::StaticParseResource(std::string_view str, const ResourcePath& defval,
                                                std::string_view defExt) {
    if (str.empty()) return defval;
    const auto path = readPath<ResourcePath>(str, defExt);
    // No cell is taken here, so there is no position to report; the checker gets a fixed label
    // with the path instead.
    if (ResourceChecker) check(path, "StaticParseResource " + path.path());
    return path;
}

template <class T, class Convert>
List<T> CSVLineReader::parseList(char delimeter, const List<T>& defval, Convert convert) {
    const std::string_view text = Next();
    if (text.empty()) return defval;
    std::vector<T> list;
    for (const std::string_view piece : split(text, delimeter)) {
        // Empty pieces are dropped, so "a;;b;" gives two elements. A cell of ";" alone gives an
        // empty list and not the default, which is for a wholly empty cell.
        if (!piece.empty()) list.push_back(convert(piece));
    }
    return list;
}

List<std::string> CSVLineReader::ParseStrList(char delimeter, const List<std::string>& defval,
                                              bool defaultIfZero) {
    const auto list = parseList(delimeter, defval, [](std::string_view piece) { return std::string(piece); });
    // lastValue_ is still the cell that parseList took. Only a cell of exactly "0" gives the
    // default; "0;a" stays a list of two.
    return defaultIfZero && lastValue_ == "0" ? defval : list;
}

List<int32_t> CSVLineReader::ParseIntList(char delimeter, const List<int32_t>& defval) {
    return parseList(delimeter, defval, readNumber<int32_t>);
}
List<int64_t> CSVLineReader::ParseLongList(char delimeter, const List<int64_t>& defval) {
    return parseList(delimeter, defval, readNumber<int64_t>);
}
List<uint64_t> CSVLineReader::ParseULongList(char delimeter, const List<uint64_t>& defval) {
    return parseList(delimeter, defval, readNumber<uint64_t>);
}
List<uint8_t> CSVLineReader::ParseByteList(char delimeter, const List<uint8_t>& defval) {
    return parseList(delimeter, defval, readNumber<uint8_t>);
}
List<float> CSVLineReader::ParseFloatList(char delimeter, const List<float>& defval) {
    List<float> list = parseList(delimeter, defval, readNumber<float>);
    // One check after the loop covers all pieces, as it looks at the whole cell.
    tellDecimalComma(*this);
    return list;
}
List<bool> CSVLineReader::ParseBoolList(char delimeter, const List<bool>& defval) {
    // Pieces go to parse<bool>, not through the rules of ParseBool, and none is logged here as
    // misread.
    return parseList(delimeter, defval, readNumber<bool>);
}

List<RaceType> CSVLineReader::ParseRaceList(char delimeter, const List<RaceType>& defval) {
    return parseList(delimeter, defval, [](std::string_view piece) { return RaceType(std::string(piece)); });
}

List<TexturePath> CSVLineReader::ParseTexList(char delimeter, const List<TexturePath>& defval,
                                              std::string_view defExt) {
    return parseList(delimeter, defval, [&](std::string_view piece) {
        const auto path = readPath<TexturePath>(piece, defExt);
        // Every piece is checked under the position of the cell they share.
        if (ResourceChecker) check(path, ResrcPosition());
        return path;
    });
}

List<int32_t> CSVLineReader::ParseEnumList(char delimeter, const EnumTable& names) {
    // This form has no default, so an empty cell gives an empty list. Errors show lastValue_, the
    // whole cell.
    return parseList(delimeter, List<int32_t>(),
                     [&](std::string_view piece) { return readEnum(piece, names, lastValue_); });
}

List<Vec3> CSVLineReader::ParseVec3List() {
    return readVectors<Vec3>(Next());
}
List<Vector3> CSVLineReader::ParseVector3List() {
    return readVectors<Vector3>(Next());
}

DateTimeOffset CSVLineReader::ParseDateTime(bool endTime) {
    return ConvertDateTime(Next(), endTime);
}

DateTimeOffset CSVLineReader::ConvertDateTime(std::string_view tmp, bool endTime) {
    const std::optional<DateTimeOffset> date = parseDateTime(tmp, DateTimeKind::Local);
    // Text that is no date, an empty cell included, gives a default DateTimeOffset and no error.
    if (!date) return {};
    if (!endTime || date->timeOfDay() != 0) return *date;
    // Midnight plus a day less a second is 23:59:59 of the same day. A time written out as
    // midnight looks the same as a bare date here and is moved too.
    return DateTimeOffset::local(date->ticks + DateTimeOffset::ticksPerDay - DateTimeOffset::ticksPerSecond);
}

int32_t CSVLineReader::ParseGameDay(int32_t defval) {
    const std::string_view text = Next();
    if (text.empty()) return defval;
    const std::optional<DateTimeOffset> date = parseDateTime(text, DateTimeKind::Local);
    // Stricter than ConvertDateTime: only an empty cell may lack a date, other unreadable text
    // throws.
    if (!date) throw FormatException("String was not recognized as a valid DateTime: " + std::string(text));
    return TimeUtil::getGameDay(*date);
}

Maybe<Duration> CSVLineReader::ParseDuration() {
    return Duration::Parse(Next());
}

Maybe<CameraShake> CSVLineReader::ParseCameraShake() {
    CameraShake shake;
    // The default of -1 makes an empty intensity fail the test below, so the shake is absent, as
    // it is for 0.
    shake.intensity = ParseFloat(-1);
    shake.decay = ParseFloat();
    shake.duration = ParseFloat();
    shake.timings = ParseFloatList();
    // Tested only now, after all four cells: an earlier return would leave the next parser in the
    // middle of this group.
    if (shake.intensity <= 0) return {};
    return shake;
}

Maybe<CameraEffectData> CSVLineReader::ParseCameraEffectData() {
    CameraEffectData data;
    data.start = ParseFloat();
    data.end = ParseFloat(10);
    data.camPos = Next();
    // The third cell alone decides; start and end without it give no effect.
    if (data.camPos.empty()) return {};
    return data;
}

Maybe<EffectDataOld> CSVLineReader::ParseEffectData() {
    EffectDataOld data;
    data.eff = ParseResource();
    data.delay = ParseFloat();
    data.interval = ParseFloat();
    data.count = ParseInt();
    data.lifetime = ParseFloat();
    data.attachto = ParseString();
    data.pos = ParseVec3(Vec3::zero);
    data.rot = ParseVec3(Vec3::zero);
    // An empty scale means one, unlike position and rotation, which fall back to zero.
    data.scale = ParseVec3(Vec3::one);
    const List<std::string> options = ParseStrList();
    // Options must match exactly, case included; words that are not asked for below are ignored.
    const auto has = [&](const char* option) { return std::ranges::count(options, option) != 0; };
    data.ground = has("ground");
    data.scaleAppliedByParent = has("scaleAppliedByParent");
    data.scaleAppliedByChrSize = has("scaleAppliedByChrSize");
    data.shouldBeDestroyed = has("shouldBeDestroyed");
    // Without a resource the effect is absent, whatever the other nine cells hold.
    if (!data.eff) return {};
    return data;
}

// Here, an unknown name of an enumeration with more than 100 names means the member of value 0.
template <class T>
T CSVLineReader::parseEnumOfGroup(T defval) {
    const std::string_view text = Next();
    if (text.empty()) return defval;
    try {
        const T value = EnumUtil<T>::Parse(text, true);
        const std::string name = EnumUtil<T>::ToString(value);
        // Text that came out as the zero member without being its name was not recognized as
        // written, so it is logged with the name it counts as. The member's own name, in any case,
        // stays quiet.
        if (value == T{} && !equalsIgnoreCase(text, name)) tellMisread(*this, name);
        return value;
    } catch (const ArgumentException&) {
        Logger::Error(format("ParseEnum Exception {0} {1}", Type::named(typeid(T)).fullName, text));
        // Rethrown after logging, so the caller still sees the failure.
        throw;
    }
}

Maybe<EquipInfo> CSVLineReader::ParseEquipInfo() {
    EquipInfo info;
    info.partType = parseEnumOfGroup(PartType::None);
    // The type, read first, decides what the second cell means. Both branches take exactly one
    // cell, or the columns after it would shift.
    if (info.partType == PartType::FacialAni) {
        info.facialAni = ParseString();
    } else {
        info.resrcPath = ParseResource();
    }
    // With `true`, a cell of "0" counts as no attachment, the same as an empty one.
    info.attachto = ParseStrList(';', {}, true);
    info.makeChildIdentity = ParseBool();
    info.pos = ParseVector3();
    info.rot = ParseVector3();
    info.scale = ParseVector3({1, 1, 1});
    if (info.partType == PartType::None) return {};
    return info;
}

Maybe<DefaultMeshes> CSVLineReader::ParseDefaultMeshes() {
    DefaultMeshes meshes;
    meshes.head = ParseResource();
    meshes.face = ParseResource();
    meshes.body = ParseResource();
    meshes.hand = ParseResource();
    meshes.foot = ParseResource();
    meshes.weapon = ParseResource();
    meshes.weaponAttachTo = ParseStrList();
    // A weapon alone is enough for a value, but weaponAttachTo alone is not.
    if (!meshes.hasMeshs() && !meshes.weapon) return {};
    return meshes;
}

Maybe<BonusAbility> CSVLineReader::ParseBonusAbility() {
    BonusAbility ability;
    ability.type = parseEnumOfGroup(MonsterAbilityType::None);
    ability.point = ParseFloat();
    // The type decides; a point without one is dropped.
    if (ability.type == MonsterAbilityType::None) return {};
    return ability;
}

Maybe<SkillBuffUnit> CSVLineReader::ParseSkillBuffUnit() {
    SkillBuffUnit unit;
    // An unknown name throws here, whereas ParseBonusAbility reads the same enumeration through
    // parseEnumOfGroup.
    unit.abilityType = ParseEnum(MonsterAbilityType::None);
    // An empty amount becomes zero points, so a unit with only a type is still present.
    unit.amount = ParseAmount(Amount::ZeroPoint);
    if (unit.abilityType == MonsterAbilityType::None) return {};
    return unit;
}

Maybe<ItemBuffOpInfo> CSVLineReader::ParseItemBuffOpInfo() {
    ItemBuffOpInfo info;
    info.abilityType = ParseEnum(MonsterAbilityType::None);
    info.amount = ParseAmount(Amount::ZeroPoint);
    info.minStrengthen = ParseInt();
    // As in the other groups, the third cell has been taken even when the type is None.
    if (info.abilityType == MonsterAbilityType::None) return {};
    return info;
}

} // namespace game
