#include "engine/scene/Material.h"

namespace game {

static int32_t lastId = 0;

Material::Material(std::string name, Shader* shader) : id(++lastId), name(std::move(name)), shader(shader) {}

std::unique_ptr<Material> Material::copy() const {
    auto copy = std::make_unique<Material>(name, shader);
    copy->keywords = keywords;
    copy->values_ = values_;
    return copy;
}

const Shader::Value* Material::find(std::string_view value) const {
    if (const auto own = values_.find(value); own != values_.end()) return &own->second;
    if (!shader) return nullptr;
    const auto given = shader->defaults.find(value);
    return given != shader->defaults.end() ? &given->second : nullptr;
}

template <class T>
T Material::get(std::string_view value, T otherwise) const {
    const Shader::Value* found = find(value);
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

void Material::set(std::string_view value, Shader::Value to) {
    values_.insert_or_assign(std::string(value), to);
}

} // namespace game
