/*
 * Supports the visiting of authored fields in three ways: it takes the source text of a field list
 * apart into names, turns text from templates into values, and keeps the register of component
 * types. Text that does not fit its type ends in an exception rather than a default value.
 */
#include "engine/templates/Authored.h"

#include <map>

#include "core/text/TextUtil.h"
#include "core/values/ColorText.h"

namespace game {

// Set at compile time, so it is null, not undefined, for initializers that run before main; until
// a loader is set, asset fields read as null.
constinit Object* (*Authored::loadAsset)(const std::type_info& type, std::string_view path) = nullptr;

// --- Names ---

std::string_view Authored::nextField(std::string_view& names) {
    std::size_t end = 0;
    // Commas within brackets do not end a field: "optional(b), c" gives "optional(b)" and leaves "
    // c" for the next call.
    for (int depth = 0; end < names.size() && (names[end] != ',' || depth > 0); ++end) {
        if (names[end] == '(') ++depth;
        if (names[end] == ')') --depth;
    }
    const std::string_view field = trim(names.substr(0, end));
    names.remove_prefix(std::min(names.size(), end + 1));
    return field;
}

// "several(3, c)" gives c.
std::string_view Authored::nameOf(std::string_view field) {
    // Without a bracket or comma the search gives npos, and adding 1 wraps it to 0, so a plain
    // name is taken whole.
    const std::size_t begin = field.find_last_of("(,") + 1;
    return trim(field.substr(begin, field.find(')', begin) - begin));
}

std::string_view Authored::withinOf(std::string_view field) {
    // Looks for the last bracket, so inner groups stay complete: "within(a, within(b, c))" gives
    // "a, within(b, c)".
    const std::size_t begin = field.find('(') + 1;
    return field.substr(begin, field.rfind(')') - begin);
}

bool Authored::Part::bind(SceneObject& object) const {
    if (!type) {
        field.set(&object, &object);
        return true;
    }
    // The first component that fits wins, so the order on the object matters when several do.
    for (Component* component : object.components()) {
        if (void* found = type->as(*component)) {
            field.set(found, component);
            return true;
        }
    }
    return false;
}

// --- Values ---

namespace {

// Numbers between blanks: at least `least`, at most as many as there is room for.
template <std::size_t size>
std::array<float, size> readNumbers(std::string_view text, std::size_t least, float missing = 0) {
    std::array<float, size> numbers;
    numbers.fill(missing);
    std::size_t count = 0;
    for (const std::string_view each : split(text, ' ')) {
        // Several blanks in a row give empty pieces, which are no numbers.
        if (each.empty()) continue;
        // Checked before the write, which would otherwise go past the end of the array.
        if (count == size) throw FormatException("too many numbers: " + std::string(text));
        numbers[count++] = parse<float>(each);
    }
    if (count < least) throw FormatException("too few numbers: " + std::string(text));
    return numbers;
}

} // namespace

void Authored::read(std::string_view text, std::string& value) {
    value = replaceAll(text, "\\n", "\n");
}
void Authored::read(std::string_view text, Vector2& value) {
    const auto [x, y] = readNumbers<2>(text, 2);
    value = {x, y};
}
void Authored::read(std::string_view text, Vector3& value) {
    const auto [x, y, z] = readNumbers<3>(text, 3);
    value = {x, y, z};
}
void Authored::read(std::string_view text, Quaternion& value) {
    const auto [x, y, z] = readNumbers<3>(text, 3);
    value = Quaternion::Euler(x, y, z);
}
void Authored::read(std::string_view text, Color& value) {
    if (const Maybe<Color> named = parseColor(text); named.present()) {
        value = named;
    } else {
        // Three numbers are enough; the fourth, alpha, is then 1.
        const auto [r, g, b, a] = readNumbers<4>(text, 3, 1);
        value = {r, g, b, a};
    }
}

int32_t Authored::readEnum(std::string_view text, const EnumTable& names) {
    int32_t value = 0;
    if (!names.tryParse(text, true, value) || !names.isValid(value)) { // it may be a number, too
        throw FormatException("no " + names.type() + ": " + std::string(text));
    }
    return value;
}

// --- Components ---

// All types by name in small letters. They are never destroyed: some objects live until the program has
// ended.
static std::map<std::string, ComponentType>& types() {
    // Made on first use, because the AUTHORED lines register types from static initializers in
    // several source files, whose order is not fixed.
    static auto* types = new std::map<std::string, ComponentType>;
    return *types;
}

const ComponentType& ComponentTypes::add(ComponentType type) {
    // Taken before the type is moved from.
    const std::string key = toLower(type.name);
    const auto [at, isNew] = types().emplace(key, std::move(type));
    if (!isNew) throw InvalidOperationException("Two components are named " + at->second.name);
    // Later additions do not move the entries of a map, so callers may keep this reference.
    return at->second;
}

const ComponentType* ComponentTypes::find(std::string_view name) {
    const auto at = types().find(toLower(name));
    return at == types().end() ? nullptr : &at->second;
}

std::vector<const ComponentType*> ComponentTypes::all() {
    std::vector<const ComponentType*> all;
    for (const auto& [name, type] : types()) all.push_back(&type);
    return all;
}

} // namespace game
