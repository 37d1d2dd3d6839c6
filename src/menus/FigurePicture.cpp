#include "menus/FigurePicture.h"
#include "data/CPlayerModel.h"
#include "data/CQBModelPlayer.h"
#include "data/CQBModelPlayerEnums.h"
#include "platform/animation/Animator.h"
#include "platform/animation/Clips.h"
#include "platform/animation/Puppet.h"
#include "platform/application/Application.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/core/Scenes.h"
#include "platform/core/Tween.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/Rendering.h"
#include "platform/storage/Storage.h"

namespace {
constexpr Vec3 Studio{0, -3000, 0};       // out of sight of every other camera
constexpr const char* KitKey = "MenuKit"; // the side is known only after the sign-in: begin with the last one
} // namespace

void FigurePicture::Awake() {
    Shown = Object().Get<Picture>();
    if (!Shown) return;
    Shown->Tint.A = 0;
    if (const std::string kit = Preferences::Get(KitKey, ""); !kit.empty()) Wear(kit);
    if (!Figure.Role.empty()) Ask();
}
void FigurePicture::OnDestroy() {
    if (Stage) Destroy(Stage);
}
void FigurePicture::Wear(const std::string& kit, bool isOwn) {
    const std::string side = Figure.Side.ends_with("_Test") ? kit + "_Test" : kit;
    if (Figure.Role == "Umpire" || Figure.Side == side) return;
    Figure.Side = side;
    if (isOwn) Preferences::Set(KitKey, kit);
    if (Shown) Ask();
}

void FigurePicture::ShowPlayer(const CQBModelPlayer& player) {
    using enum CQBModelPlayer_EPlayerType;
    const auto& looks = *player.PlayerModelDetail;
    const bool bowls = player.PlayerType == Bowler, keeps = player.PlayerType == WicketKeeper;
    Figure.Role = bowls ? "Bowler" : keeps ? "Keeper" : "Batsman";
    Figure.Clip = bowls ? "appeal" : keeps ? "keep_mid" : "raise_bat";
    Figure.Frame = 20;
    Figure.Head = NameOf(looks.PlayerHeadType);
    Figure.Number = looks.JerseyNumber;
    Figure.Side = Preferences::Get(KitKey, "india");
    if (!Shown) return;
    Shown->Tint.A = 0;
    Ask();
}

void FigurePicture::Ask() {
    if (Device::GraphicsName().empty() || std::ranges::find(Waiting, Ref<FigurePicture>(this)) != Waiting.end()) return;
    Waiting.emplace_back(this);
    if (!Work) Work = Scenes::Keeper().Run(DrawAll());
}
Routine FigurePicture::DrawAll() {
    while (!Waiting.empty()) {
        co_await NextFrame(); // one a frame
        const auto next = Waiting.front();
        Waiting.erase(Waiting.begin());
        if (!next) continue;
        next->SetUp();
        co_await NextFrame(); // drawn by now
        if (next) next->Finish();
    }
}

void FigurePicture::SetUp() {
    Stage = SceneObject::Create("Studio");
    Stage->SetPosition(Studio);

    const auto figure = Instantiate(*Load<SceneObject>("templates/Figure"), Stage);
    Dress(*figure, Figure);
    figure->SetLocalPosition(Vec3(0));
    figure->SetLocalRotation(FromEuler({0, 180 + Figure.Turn, 0}));
    figure->Get<Animator>()->SetEnabled(false);
    if (const auto clip = Load<Clip>("clips/" + Figure.Clip)) {
        Puppet body(*figure);
        body.Begin();
        body.Add(*clip, Figure.Frame, 1, Figure.Mirrored, false);
        body.Apply();
    }

    const auto lamp = SceneObject::Create("Lamp", Stage);
    lamp->SetRotation(FromEuler({38, -32, 0}));
    lamp->Add<Light>()->Intensity = 1.1f;

    const auto view = SceneObject::Create("Camera", Stage);
    view->SetLocalPosition(From);
    view->SetRotation(LookRotation(At - From));
    const auto camera = view->Add<Camera>();
    if (!Drawing) Drawing = Texture::Target(static_cast<int>(Pixels.x), static_cast<int>(Pixels.y));
    camera->Target = Drawing;
    camera->ShowsSky = false;
    camera->FieldOfView = FieldOfView;
    camera->Far = 50;
}
void FigurePicture::Finish() {
    Destroy(std::exchange(Stage, {}));
    auto sprite = std::make_shared<Sprite>();
    sprite->Picture = Drawing;
    sprite->Part = {0, 0, Pixels.x, Pixels.y};
    Shown->Shown = sprite;
    const auto picture = Shown;
    TweenValue(&Object(), picture->Tint.A, 1.0f, Appears, [picture](float alpha) { picture->Tint.A = alpha; }).In(Clock::Real);
}

DESCRIBE(FigurePicture, Figure, Pixels, From, At, FieldOfView, Appears)
