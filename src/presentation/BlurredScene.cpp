/*
 * Fills the background of a page with a blurred copy of the match while the component is enabled.
 * Enabling calls `OnPause(true)` on each post-processing component, and disabling calls it with
 * false. In between, each frame looks up the blurred texture among the global shader values and
 * wraps it in a sprite for the `Picture`. The two sides meet only through the name of that shader
 * value.
 */
#include "presentation/BlurredScene.h"

#include "platform/core/Describe.h"
#include "platform/core/Objects.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/Rendering.h"
#include "presentation/PostProcessingScriptable.h"

DESCRIBE(BlurredScene)

void BlurredScene::OnEnable() {
    SetBlurredCopyEnabled(true);
    // Runs once right away, so that the picture is hidden or given its texture now and doesn't
    // first show an outdated sprite.
    LateUpdate();
}
void BlurredScene::OnDisable() { SetBlurredCopyEnabled(false); }
void BlurredScene::SetBlurredCopyEnabled(bool isEnabled) {
    // Reaches only the effects that are found at this moment: one that is loaded while the page is
    // open isn't told.
    for (const auto& effects : FindAllInScenes<PostProcessingScriptable>()) effects->OnPause(isEnabled);
}
// The texture is checked every frame, because a resized window gets a new one.
void BlurredScene::LateUpdate() {
    const auto picture = Object().Get<Picture>();
    if (!picture) return;
    const Material::Value* value = RenderingSettings::FindGlobalShaderValue(PostProcessSettings().m_GrabTextureBlurredName);
    // `get_if` gives null if the value holds another type than a texture, so a wrong type counts
    // the same as a missing value.
    const auto* texture = value ? std::get_if<std::shared_ptr<const Texture>>(value) : nullptr;
    // Both checks are needed: the value can be missing, or it can be there and hold an empty
    // pointer.
    picture->SetEnabled(texture && *texture);
    // Compares the pointers of the textures, so a new sprite is made only when the texture object
    // is another one. The lines below may dereference `texture` only because a missing one has
    // disabled the picture and returns here.
    if (!picture->IsEnabled() || (picture->Shown && picture->Shown->Picture == *texture)) return;
    const Vec2 size((*texture)->Width, (*texture)->Height);
    // The rectangle covers the whole texture: one of 1280 by 720 gives {0, 0, 1280, 720}.
    picture->Shown = std::make_shared<Sprite>(Sprite{*texture, {0, 0, size.x, size.y}});
}
