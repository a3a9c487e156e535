#pragma once

#include <map>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <variant>

#include "core/math/Vector2.h"
#include "core/values/Color.h"
#include "engine/objects/Ref.h"

namespace game {

class Texture;

// A picture on a surface, and which part of it.
struct TextureSlot {
    Ref<Texture> texture;
    Vector2 offset;
    Vector2 scale{1, 1};
};

// How surfaces are drawn, and the values that materials with it may set.
class Shader : public Object {
public:
    using Value = std::variant<float, Color, TextureSlot>;
    using Values = std::map<std::string, Value, std::less<>>;

    const std::string name;
    const Values defaults;

    Shader(std::string name, Values defaults) : name(std::move(name)), defaults(std::move(defaults)) {}
};

// The look of a surface: named values of a shader. Several renderers may share one.
class Material : public Object {
public:
    static constexpr const char* mainTexture = "_MainTex";
    static constexpr const char* mainColor = "_Color";

    const int32_t id; // its own as long as the program runs
    std::string name;
    Ref<Shader> shader;
    std::set<std::string, std::less<>> keywords; // switches of the shader

    explicit Material(std::string name, Shader* shader = nullptr);
    std::unique_ptr<Material> copy() const;

    // Whether it or its shader has such a value.
    bool has(std::string_view value) const { return find(value) != nullptr; }
    // 0, white or no texture for what is not there or of another kind.
    float number(std::string_view value) const;
    Color color(std::string_view value = mainColor) const;
    TextureSlot texture(std::string_view value = mainTexture) const;
    void set(std::string_view value, Shader::Value to);

private:
    const Shader::Value* find(std::string_view value) const;
    template <class T>
    T get(std::string_view value, T otherwise) const;

    Shader::Values values_;
};

} // namespace game
