#pragma once

#include <map>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "core/math/Vector2.h"
#include "core/values/Color.h"
#include "engine/scene/FilePictures.h"

namespace game {

// The look of a surface as a file has it. A plain value: any thread may read one.
//
//     shader Transparent/Diffuse
//     keyword _HIGHLIGHT_MODE
//     _Alpha 0.5
//     _Color 1 0.8 0 1
//     _MainTex picture Gold.png
struct MaterialContent {
    std::string name;
    std::string shader;
    std::set<std::string, std::less<>> keywords;
    std::map<std::string, std::variant<float, Color, std::shared_ptr<FilePicture>>> values;

    // Throws for a line that is none of these, and for a picture that does not lie beside the file.
    static MaterialContent read(const AssetFile& file);
};

// A picture on a surface, and which part of it.
struct TextureSlot {
    Ref<Texture> texture;
    Vector2 offset;
    Vector2 scale{1, 1};
};

// What materials and shaders have in common: named values and switches.
class Surface : public Asset {
public:
    using Value = std::variant<float, Color, TextureSlot>;

    std::set<std::string, std::less<>> keywords;

    void set(std::string_view name, Value value) {
        values_.insert_or_assign(std::string(name), std::move(value));
    }

protected:
    Surface() = default;
    explicit Surface(MaterialContent& content); // takes the values out of it
    Surface(const Surface& other);
    const Value* find(std::string_view name) const;

private:
    std::map<std::string, Value, std::less<>> values_;
    std::vector<std::shared_ptr<Texture>> pictures_; // that came with it; copies share them
};

class Renderer;

// A way to draw surfaces: its values hold for all materials that have none of their own, and its keywords are
// what it can do.
class Shader : public Surface {
public:
    static constexpr std::string_view extensions[] = {"shader"};
    static MaterialContent read(const AssetFile& file) { return MaterialContent::read(file); }
    explicit Shader(MaterialContent content = {}) : Surface(content) {}

    // Values for whatever is drawn, whichever shader it has: the wind, the colour of the evening.
    static std::map<std::string, std::variant<float, Color>, std::less<>> common;

    // The file of that name in the folder "shaders" of a loaded bundle or the program; none when there is
    // none.
    static Shader* named(std::string_view name);

private:
    friend class Material;
};

// The look of a surface. Several renderers may share one.
class Material : public Surface {
public:
    static constexpr std::string_view extensions[] = {"mat"};
    static constexpr const char* mainTexture = "_MainTex";
    static constexpr const char* mainColor = "_Color";
    static constexpr const char* figureShader = "Figure"; // of models
    static constexpr const char* grey =
        "GRAYSCALE"; // a keyword: pictures of the interface lose their colours

    Ref<Shader> shader;
    // The only renderer that has it, if there is one. See Renderer::ownMaterials.
    const Renderer* owner = nullptr;

    static MaterialContent read(const AssetFile& file) { return MaterialContent::read(file); }
    explicit Material(MaterialContent content = {});
    std::unique_ptr<Material> copy() const; // with a life of its own

    // Whether it or its shader has such a value.
    bool has(std::string_view value) const { return lookUp(value) != nullptr; }
    // 0, white or no texture for what is not there or of another kind.
    float number(std::string_view value) const;
    Color color(std::string_view value = mainColor) const;
    TextureSlot texture(std::string_view value = mainTexture) const;

private:
    Material(const Material& other) = default;
    const Value* lookUp(std::string_view value) const;
    template <class T>
    T get(std::string_view value, T otherwise) const;
};

} // namespace game
