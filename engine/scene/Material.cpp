/*
 * Reads the text of materials and shaders into plain values, then turns these into surfaces that
 * answer questions by name. MaterialContent::read only parses; the Surface constructor empties
 * that content and makes textures of its pictures. A Material asks its own values first and those
 * of its shader second.
 */
#include "engine/scene/Material.h"

#include <algorithm>

#include "core/generic/Exception.h"
#include "core/text/NumberText.h"
#include "core/text/TextUtil.h"
#include "engine/assets/Assets.h"

namespace game {

std::map<std::string, std::variant<float, Color>, std::less<>> Shader::common;

// --- Files ---

MaterialContent MaterialContent::read(const AssetFile& file) {
    MaterialContent content;
    FilePictures pictures;
    const std::string_view text(reinterpret_cast<const char*>(file.bytes.data()), file.bytes.size());
    for (const std::string_view whole : split(text, '\n')) {
        const std::string_view line = trim(whole);
        if (line.empty() || line.starts_with('#')) continue;
        // Without a space the name is the whole line, which leaves the value empty and is refused
        // below.
        const std::string_view name = line.substr(0, line.find(' '));
        const std::string_view value = trim(line.substr(name.size()));
        if (value.empty()) throw FormatException("no value: " + std::string(line));
        if (name == "shader") {
            content.shader = value;
        } else if (name == "keyword") {
            // Keywords add up over several lines, whereas a later line for the same shader or
            // value replaces the earlier one.
            content.keywords.emplace(value);
        } else if (value.starts_with("picture ")) {
            const std::string picture(trim(value.substr(8)));
            content.values[std::string(name)] =
                pictures.load(picture, [&] { return Picture::read(file.readBeside(picture)); });
        } else if (const auto numbers = split(value, ' '); numbers.size() == 1) {
            content.values[std::string(name)] = parse<float>(value);
        } else if (numbers.size() == 3 || numbers.size() == 4) {
            const float alpha = numbers.size() == 4 ? parse<float>(numbers[3]) : 1;
            content.values[std::string(name)] =
                Color{parse<float>(numbers[0]), parse<float>(numbers[1]), parse<float>(numbers[2]), alpha};
        } else {
            throw FormatException("neither a number nor a colour: " + std::string(line));
        }
    }
    return content;
}

// --- Values ---

Surface::Surface(MaterialContent& content) : keywords(std::move(content.keywords)) {
    setName(std::move(content.name));
    for (auto& [name, value] : content.values) {
        if (const float* number = std::get_if<float>(&value)) set(name, *number);
        if (const Color* color = std::get_if<Color>(&value)) set(name, *color);
        if (const auto* picture = std::get_if<std::shared_ptr<FilePicture>>(&value)) {
            // The slot gets a plain pointer, so the shared pointer in pictures_ is what keeps the
            // texture alive as long as this surface or a copy of it.
            pictures_.push_back((*picture)->texture());
            set(name, TextureSlot{pictures_.back().get(), {}, {1, 1}});
        }
    }
}

Surface::Surface(const Surface& other)
    : keywords(other.keywords), values_(other.values_), pictures_(other.pictures_) {
    // The base class is built afresh here rather than copied, so the name has to be carried over
    // by hand.
    setName(other.name());
}

const Surface::Value* Surface::find(std::string_view name) const {
    const auto found = values_.find(name);
    return found == values_.end() ? nullptr : &found->second;
}

Shader* Shader::named(std::string_view name) {
    return Assets::find<Shader>("shaders/" + std::string(name));
}

// Surface takes the name, keywords and values out of the content but leaves content.shader, which
// is why it can still be read after the base is built.
Material::Material(MaterialContent content)
    : Surface(content), shader(content.shader.empty() ? nullptr : Shader::named(content.shader)) {}

std::unique_ptr<Material> Material::copy() const {
    // The copying constructor is private, so std::make_unique could not call it.
    std::unique_ptr<Material> made(new Material(*this));
    // The copied pointer would name the renderer of the original as owner of this one.
    made->owner = nullptr;
    return made;
}

const Surface::Value* Material::lookUp(std::string_view value) const {
    const Value* own = find(value);
    // An own value hides that of the shader even if it is of another kind. With "_Color 1" in the
    // material, color() finds a number, which does not fit, and gives white without asking the
    // shader.
    return own || !shader ? own : shader->find(value);
}

template <class T>
T Material::get(std::string_view value, T otherwise) const {
    const Value* found = lookUp(value);
    const T* fitting = found ? std::get_if<T>(found) : nullptr;
    return fitting ? *fitting : otherwise;
}

float Material::number(std::string_view value) const {
    return get(value, 0.0f);
}
Color Material::color(std::string_view value) const {
    return get(value, Color{1, 1, 1, 1});
}
TextureSlot Material::texture(std::string_view value) const {
    return get(value, TextureSlot());
}

} // namespace game
