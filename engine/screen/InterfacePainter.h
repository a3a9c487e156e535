#pragma once

#include <vector>

#include "engine/screen/QuadBatch.h"
#include "engine/screen/Textures.h"
#include "engine/screen/atlas/GlyphAtlas.h"
#include "engine/screen/atlas/Typefaces.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/RichText.h"
#include "engine/ui/TextInput.h"

namespace game {

class Canvas;
class Label;
class Particles;
class ScrollView;

// Draws the interface as it is now: canvases by their order, later siblings over earlier ones, children over
// parents. So what is seen on top is what the pointer hits.
class InterfacePainter {
public:
    explicit InterfacePainter(Textures& textures) : textures_(textures) {}

    // Draws the interface over what is there, in so many pixels.
    void draw(Vector2 size);

private:
    struct Place {
        Matrix4 at; // from an object's own space to -1 to 1 on the picture
        int32_t order = 0;
        QuadBatch::Clip clip{};
        float light = 1, opacity = 1; // of the control that it belongs to
        Style ground{};               // that texts stand on
    };
    struct Element {
        const Graphic* graphic = nullptr; // or one of these:
        const Particles* particles = nullptr;
        const Graphic* caption = nullptr; // that it shows over all that is in it
        const ScrollView* bars = nullptr;
        Place place;
    };
    // How letters look.
    struct Letters {
        const Font* font = nullptr;
        Style own{}; // none for that of the ground
        Color color{1, 1, 1, 1};
    };

    void findInterface(const SceneObject& object);
    void collect(const SceneObject& object, Place place);
    bool enterCanvas(const Canvas& canvas, Place& place) const;
    static void enterControl(const SceneObject& object, Place& place);
    void cutOff(const SceneObject& object, Place& place) const;
    Vector2 toPixels(const Matrix4& at, Vector2 point) const;
    float pixelsOf(const Place& place) const;
    static bool isStraight(const Place& place);
    Vector2 settle(Vector2 point, const Place& place) const;
    QuadBatch::Look atlasLook(const Place& place) const;
    static Color lit(const Color& color, const Place& place);

    void draw(const Element& element);
    void drawImage(const Image& image, const Place& place);
    void drawStyle(const Style& style, Vector2 low, Vector2 high, const Color& tint, const Place& place);
    void drawSign(const Sign& sign, Vector2 low, Vector2 high, const Place& place);
    void drawIcon(const std::string& picture, Vector2 center, float size, const Color& color, bool painted,
                  const Place& place);
    void drawRawImage(const RawImage& image, const Place& place);
    void drawLine(const Polyline& line, const Place& place);
    void drawParticles(const Particles& particles, const Place& place);
    void drawBox(Vector2 low, Vector2 high, const Color& color, const Place& place);

    void drawBars(const ScrollView& view, const Place& place);
    void drawCaption(const Graphic& graphic, const Place& place);
    void drawLabel(const Label& label, const Place& place);
    void drawPiece(const Letters& letters, const RichText::Piece& piece, Vector2 corner, const Place& place);
    static const Style& styleOf(const Letters& letters, const Place& place);
    void drawText(const Letters& letters, const RichText::Piece& piece, Vector2 foot, const Color& color,
                  const Place& place, Vector2 way);
    // These two belong to the field that the player writes in.
    void drawSelection(const Label& label, const TextInput::Marks& marks, const Place& place);
    void drawCaret(const Label& label, const TextInput::Marks& marks, const Place& place);

    Textures& textures_;
    Typefaces faces_;
    QuadBatch batch_{QuadBatch::Use::interface};
    GlyphAtlas atlas_{[this] { batch_.flush(); }};
    Vector2 size_;
    Matrix4 screen_; // from its pixels to -1 to 1
    std::vector<Element> elements_;
};

} // namespace game
