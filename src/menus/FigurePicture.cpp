#include "menus/FigurePicture.h"
#include "data/CPlayerModel.h"
#include "data/CQBModelPlayer.h"
#include "data/CQBModelPlayerEnums.h"
#include "data/DataManager.h"
#include "data/QWPlayerData.h"
#include "menus/SquadPages.h"
#include "platform/animation/Animator.h"
#include "platform/animation/Clips.h"
#include "platform/animation/PoseMixer.h"
#include "platform/application/Application.h"
#include "platform/application/FramePacing.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/core/Scenes.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/BackgroundTexturePainter.h"
#include "platform/rendering/Rendering.h"
#include "platform/storage/Storage.h"
#include "presentation/figure/Parts.h"

#include <sstream>

namespace {
constexpr Vec3 StudioPosition{0, -3000, 0}; // position far below the scene, where no other camera sees the character
// The user's team is only known after the sign-in. Until then, pictures show the kit and the players saved under these keys.
constexpr const char *MenuPictureKitKey = "MenuKit", *MenuPicturePlayersKey = "MenuMen";

// One line for each player of the team: role, head model and shirt number.
std::string DescribeLooksOfAllPlayers(int teamId) {
    static const std::map<CQBModelPlayer_EPlayerType, const char*> roles{{CQBModelPlayer_EPlayerType::Batsman, "Batsman"},
                                                                         {CQBModelPlayer_EPlayerType::Bowler, "Bowler"},
                                                                         {CQBModelPlayer_EPlayerType::WicketKeeper, "Keeper"}};
    const auto data = DataManager::Instance();
    std::ostringstream men;
    for (const int id : data ? data->GetPlayersOfTeam(teamId) : std::vector<int>())
        if (const auto player = data->GetPlayerDataById(id)) {
            const auto role = roles.find(player->PlayerType);
            men << (role == roles.end() ? "Fielder" : role->second) << ' ' << NameOf(player->ModelData->PlayerHeadType) << ' '
                << player->ModelData->JerseyNumber << '\n';
        }
    return men.str();
}

std::pair<std::string, float> PoseClipAndFrame(const std::string& role) {
    if (role == "Batsman") return {"raise_bat", 13}; // in later frames the bat is outside the picture
    return {role == "Keeper" ? "keep_mid" : "appeal", 20};
}
} // namespace

void FigurePicture::Awake() {
    PictureShowingFigure = Object().Get<Picture>();
    if (!PictureShowingFigure) return;
    PictureShowingFigure->Tint.A = 0;
    PlayerIndexWithinRole = static_cast<size_t>(Figure.Number);
    if (const std::string kit = Preferences::Get(MenuPictureKitKey, ""); !kit.empty())
        SetKitAndChoosePlayer(kit, Preferences::Get(MenuPicturePlayersKey, ""));
    if (!Figure.Role.empty()) QueueRendering();
}
void FigurePicture::OnDestroy() {
    if (StudioScene) Destroy(StudioScene);
}
void FigurePicture::Show(int teamId, const std::string& kit, bool isOwn) {
    const std::string men = DescribeLooksOfAllPlayers(teamId);
    if (isOwn) {
        Preferences::Set(MenuPictureKitKey, kit);
        Preferences::Set(MenuPicturePlayersKey, men);
    }
    SetKitAndChoosePlayer(kit, men);
}
void FigurePicture::SetKitAndChoosePlayer(const std::string& kit, const std::string& men) {
    if (Figure.Role == "Umpire") return;
    const FigureSettings before = Figure;
    Figure.Side = Figure.Side.ends_with("_Test") ? kit + "_Test" : kit;
    std::vector<std::pair<std::string, int>> all, fitting;
    std::istringstream lines(men);
    std::string role;
    for (std::pair<std::string, int> man; lines >> role >> man.first >> man.second;) {
        all.push_back(man);
        if (role == Figure.Role) fitting.push_back(man);
    }
    if (const auto& among = fitting.empty() ? all : fitting; !among.empty())
        std::tie(Figure.Head, Figure.Number) = among[PlayerIndexWithinRole % among.size()];
    const auto looks = [](const FigureSettings& figure) { return std::tie(figure.Side, figure.Head, figure.Number); };
    if (PictureShowingFigure && !Figure.Role.empty() && looks(before) != looks(Figure)) QueueRendering();
}

void FigurePicture::ShowPlayer(const CQBModelPlayer& player) {
    using enum CQBModelPlayer_EPlayerType;
    const auto& looks = *player.PlayerModelDetail;
    const auto role = SquadPages::RoleOf(player.m_iID);
    Figure.Role = role == Bowler ? "Bowler" : role == WicketKeeper ? "Keeper" : "Batsman";
    Figure.Head = NameOf(looks.PlayerHeadType);
    Figure.Number = looks.JerseyNumber;
    Figure.Side = Preferences::Get(MenuPictureKitKey, "india");
    if (PictureShowingFigure) QueueRendering();
}

void FigurePicture::QueueRendering() {
    FadeIn.Cancel();
    PictureShowingFigure->Tint.A = 0; // hidden until the new picture is ready, because the old one may show another player
    if (StudioScene) Destroy(std::exchange(StudioScene, {}));
    if (Device::GraphicsName().empty() || std::ranges::find(RenderQueue, Ref<FigurePicture>(this)) != RenderQueue.end()) return;
    RenderQueue.emplace_back(this);
    if (!PictureRenderRoutine) PictureRenderRoutine = Scenes::RoutineHost().Run(RenderQueuedPictures());
}
Routine FigurePicture::RenderQueuedPictures() {
    while (!RenderQueue.empty()) {
        co_await NextFrame(); // renders one picture a frame at most
        std::erase_if(RenderQueue, [](const auto& figure) { return !figure; });
        if (RenderQueue.empty()) break;
        const auto seen =
            std::ranges::find_if(RenderQueue, [](const auto& figure) { return figure->Object().IsActiveInScene(); });
        const auto next = seen == RenderQueue.end() ? RenderQueue.front() : *seen;
        if (!Application::Arguments().IsOffscreen && !AreClothesReady(next->Figure.Role == "Umpire")) continue;
        if (!next->StudioScene) next->BuildStudioScene();
        const auto stage = next->StudioScene;
        // The clothes are painted in the background. If the picture were rendered before that, this frame would have to wait for
        // them.
        const bool isReady = BackgroundTexturePainter::AreTexturesReady(*stage);
        stage->SetActive(isReady); // the engine skips frames without changes, but after this change it draws the next one
        if (!isReady) continue;
        std::erase(RenderQueue, next);
        const int before = DrawnFrameCount();
        do co_await NextFrame();
        while (DrawnFrameCount() == before);
        if (next && stage && next->StudioScene == stage)
            next->ShowRenderedPicture(); // if another player or kit was chosen meanwhile, the picture is rendered again instead
    }
}

void FigurePicture::BuildStudioScene() {
    StudioScene = SceneObject::Create("Studio");
    StudioScene->SetPosition(StudioPosition);

    const auto figure = Instantiate(*Load<SceneObject>("templates/Figure"), StudioScene);
    Dress(*figure, Figure);
    figure->SetLocalPosition(Vec3(0));
    figure->SetLocalRotation(FromEuler({0, 180 + Figure.Turn, 0}));
    figure->Get<Animator>()->SetEnabled(false);
    const auto [name, frame] = Figure.Clip.empty() ? PoseClipAndFrame(Figure.Role) : std::pair(Figure.Clip, Figure.Frame);
    if (const auto clip = Load<Clip>("clips/" + name)) {
        PoseMixer body(*figure);
        body.BeginPose();
        body.BlendInClip(*clip, frame, 1, Figure.Mirrored, false);
        body.Apply();
    }

    const auto lamp = SceneObject::Create("Lamp", StudioScene);
    lamp->SetRotation(FromEuler({38, -32, 0}));
    lamp->Add<Light>()->Intensity = 1.1f;

    const auto view = SceneObject::Create("Camera", StudioScene);
    view->SetLocalPosition(From);
    view->SetRotation(LookRotation(At - From));
    const auto camera = view->Add<Camera>();
    if (!RenderTexture) RenderTexture = Texture::RenderTarget(static_cast<int>(Pixels.x), static_cast<int>(Pixels.y));
    camera->Target = RenderTexture;
    camera->ShowsSky = false;
    camera->FieldOfView = FieldOfView;
    camera->Far = 50;
}
void FigurePicture::ShowRenderedPicture() {
    Destroy(std::exchange(StudioScene, {}));
    auto sprite = std::make_shared<Sprite>();
    sprite->Picture = RenderTexture;
    sprite->TextureRegion = {0, 0, Pixels.x, Pixels.y};
    PictureShowingFigure->Shown = sprite;
    const auto picture = PictureShowingFigure;
    FadeIn = TweenValue(&Object(), 0.0f, 1.0f, Appears, [picture](float alpha) { picture->Tint.A = alpha; });
    FadeIn.UsingClock(Clock::Real);
}

DESCRIBE(FigurePicture, Figure, Pixels, From, At, FieldOfView, Appears)
