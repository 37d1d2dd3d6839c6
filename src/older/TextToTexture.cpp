#include "older/TextToTexture.h"
#include "platform/core/Describe.h"
#include "platform/interface/Text.h"
#include "platform/rendering/Rendering.h"

void TextToTexture::CreateTextTexture(std::string_view text) {
    const auto letters = ParseText(text, {.FontSize = 32, .FontWeight = Weight::Bold}, 0, 0);
    for (size_t i = 0; i < std::min(letters.size(), meshFilters.size()); ++i) {
        const auto* glyph = GlyphFor(letters[i]);
        if (!glyph || !meshFilters[i] || !meshFilters[i]->Shape) continue;
        auto& renderer = *meshFilters[i];
        // a new mesh, because every object that shares the old one would show this letter
        auto mesh = std::make_shared<Mesh>();
        mesh->Points = renderer.Shape->Points;
        mesh->Normals = renderer.Shape->Normals;
        mesh->Indices = renderer.Shape->Indices;
        mesh->TextureCoordinates.assign(mesh->Points.size(), Vec2(0));
        const Rect& part = glyph->TextureRegion;
        const Vec2 corners[]{{part.X, part.Y},
                             {part.X + part.Width, part.Y + part.Height},
                             {part.X + part.Width, part.Y},
                             {part.X, part.Y + part.Height}};
        std::copy_n(corners, std::min<size_t>(4, mesh->Points.size()), mesh->TextureCoordinates.begin());
        renderer.Shape = mesh;
        renderer.UniqueMaterial().Set("_MainTex", glyph->Atlas);
        const Vec3 scale = renderer.Object().LocalScale();
        renderer.Object().SetLocalScale({glyph->Size.x * 0.02f, scale.y, scale.z});
    }
}

DESCRIBE(TextToTexture, meshFilters)
