#include "presentation/figure/AnimationSheet.h"

#include "platform/animation/Animator.h"
#include "platform/animation/Clips.h"
#include "platform/animation/Limbs.h"
#include "platform/animation/PoseMixer.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/rendering/MeshBuilder.h"
#include "presentation/CCustomizeBodyPart.h"
#include "presentation/CSkinMeshModel.h"

DESCRIBE(FigureSettings, Role, Clip, Frame, Turn, Side, Head, Number, Mirrored, Plays, Place, Cap)
DESCRIBE(AnimationSheet, Figures, Columns, Across, Down, Flat, Signals, Alone)

namespace {
void WearPart(SceneObject& figure, const std::string& slot, const std::string& key) {
    const auto object = Load<SceneObject>(key);
    const auto holder = figure.Find(slot == "Bat" ? slot : "Wears/" + slot);
    const auto renderer = holder ? holder->Get<Renderer>() : Ref<Renderer>();
    if (!object || !renderer) return;
    CSkinMeshModel model;
    model.m_ModelSkinMeshRenderer = renderer;
    const auto part = object->Get<CCustomizeBodyPart>();
    part->WasRecentlyWorn = true;
    model.changeParts(&part->m_lstOfTier.front());
    renderer->SetEnabled(true);
}

void AttachMicrophone(SceneObject& figure) {
    MeshBuilder builder;
    const Colour black{0.07f, 0.07f, 0.08f}, foam{0.75f, 0.12f, 0.14f};
    builder.Cylinder({0, -0.08f, 0}, {0, 0.1f, 0}, 0.012f, black, 10, 0.016f);
    builder.Sphere({0, 0.125f, 0}, 0.031f, foam, 12);
    const auto microphone = SceneObject::Create("Microphone", figure.Find("RightGrip"))->Add<Renderer>();
    microphone->Object().SetLocalPosition(Vec3(0));
    microphone->Object().SetLocalRotation(Quat(0, 1, 0, 0)); // the microphone stands upright above the thumb
    microphone->Shape = builder.Finish();
    microphone->Materials = {Load<Material>("materials/ball-white")};
}
} // namespace

void Dress(SceneObject& figure, const FigureSettings& given) {
    const std::string side = given.Side.empty() ? "india" : given.Side, head = given.Head.empty() ? "head_asian_01" : given.Head;
    const bool isBatsman = given.Role == "Batsman", isKeeper = given.Role == "Keeper", isUmpire = given.Role == "Umpire";
    const bool isCommentator = given.Role == "Commentator";
    const std::string who = isBatsman                   ? "AssetsBatsman"
                            : isKeeper                  ? "AssetsWicketKeeper"
                            : isUmpire || isCommentator ? "AssetsUmpire"
                                                        : "AssetsBowler";
    WearPart(figure, "Body", who + "Bodybody_01_" + (isCommentator ? "commentator" : side));
    WearPart(figure, "Head", who + "Head" + head);
    WearPart(figure, "Shoes", who + "Shoesshoes_01");
    if (isCommentator) AttachMicrophone(figure);
    const std::string number = side.ends_with("_Test") ? "JerseyNumber_Test_" : "JerseyNumber_";
    if (!isUmpire && !isCommentator) WearPart(figure, "Number", who + number + std::to_string(given.Number));
    if (isBatsman || isKeeper) {
        WearPart(figure, "Gloves", who + "Glovesgloves_01");
        WearPart(figure, "Pads", isBatsman ? who + "Padpad_" + side : who + "Padpad_01_" + side);
    }
    if (isBatsman) {
        WearPart(figure, "Helmet", who + "Helmethelmet_" + side);
        auto bat = SceneObject::Create("Bat", figure.Find(given.Mirrored ? "LeftGrip" : "RightGrip"));
        bat->SetLocalPosition(Vec3(0));
        bat->SetLocalRotation(Quat(1, 0, 0, 0));
        bat->Add<Renderer>();
        WearPart(figure, "Bat", who + "Batbat_01");
    }
    if (isKeeper || isUmpire || given.Role == "Fielder")
        WearPart(figure, "Cap", isUmpire ? who + "Cap" : "AssetsBowlerCapcap_01_" + side);
    else if (!given.Cap.empty())
        WearPart(figure, "Cap", "AssetsBowlerCap" + given.Cap + "_" + side);
}

void AnimationSheet::Start() {
    if (Alone) RenderingSettings::Sky = Load<Material>("materials/sky-day");
    if (Alone && !Flat) {
        MeshBuilder builder;
        builder.Disc(Vec3(0), 60, {}, 48);
        const auto ground = SceneObject::Create("Ground", &Object())->Add<Renderer>();
        ground->Shape = builder.Finish();
        ground->Materials = {Load<Material>("materials/grass")};
    }
    if (const auto controller = Signals.empty() ? nullptr : Load<AnimationController>(Signals))
        for (const AnimationState& state : controller->States)
            if (const auto clip = state.Loop || state.RootMotion ? nullptr : Load<Clip>("clips/" + state.Clip))
                Figures.push_back({.Role = "Umpire", .Clip = state.Clip, .Frame = std::floor(clip->Frames * 0.45f)});
    for (size_t i = 0; i < Figures.size(); ++i) {
        const auto figure = Instantiate(*Load<SceneObject>("templates/Figure"), &Object());
        Dress(*figure, Figures[i]);
        const int column = static_cast<int>(i) % Columns, row = static_cast<int>(i) / Columns;
        const float x = (static_cast<float>(column) - static_cast<float>(Columns - 1) / 2) * Across,
                    away = static_cast<float>(row) * Down;
        figure->SetLocalPosition(Figures[i].Place ? *Figures[i].Place : Flat ? Vec3(x, -away, 0) : Vec3(x, 0, away));
        figure->SetLocalRotation(FromEuler({0, 180 + Figures[i].Turn, 0}));
        figure->Get<Animator>()->SetEnabled(false);
        FigureModels.push_back(figure);
    }
}

void AnimationSheet::PlayOnce(size_t who, const std::string& clip) { OneTimeClipsByFigure[who] = {clip}; }
void AnimationSheet::UpdateOutfit(size_t who) {
    if (who < FigureModels.size() && FigureModels[who]) Dress(*FigureModels[who], Figures[who]);
}
Ref<SceneObject> AnimationSheet::FindFigureModel(size_t who) const {
    return who < FigureModels.size() ? FigureModels[who] : Ref<SceneObject>();
}
void AnimationSheet::LookAt(size_t who, std::optional<Vec3> point) {
    Gaze& gaze = GazesByFigure[who];
    gaze.IsHeadTurningBack = !point;
    if (point) gaze.At = *point;
}
void AnimationSheet::LateUpdate() {
    ElapsedSeconds += Time::Delta();
    for (size_t i = 0; i < FigureModels.size(); ++i) {
        const FigureSettings& figure = Figures[i];
        const auto clip = Load<Clip>("clips/" + figure.Clip);
        if (!clip || !FigureModels[i]) continue;
        const float frame = figure.Frame + (figure.Plays ? ElapsedSeconds * Clip::AnimationFramesPerSecond : 0);
        PoseMixer body(*FigureModels[i]);
        body.BeginPose();
        body.BlendInClip(*clip, clip->Frames > 0 ? std::fmod(frame, clip->Frames + 0.01f) : 0, 1, figure.Mirrored, false);
        if (const auto acting = OneTimeClipsByFigure.find(i); acting != OneTimeClipsByFigure.end()) {
            constexpr float easing = 9; // frames in which the clip is blended in and out
            const auto move = Load<Clip>("clips/" + acting->second.Clip);
            const float now = acting->second.Frame += Time::Delta() * Clip::AnimationFramesPerSecond;
            if (!move || now >= move->Frames)
                OneTimeClipsByFigure.erase(acting);
            else
                body.BlendInClip(*move, now, std::clamp(std::min(now, move->Frames - now) / easing, 0.0f, 1.0f), figure.Mirrored,
                                 false);
        }
        body.Apply();
        if (const auto found = GazesByFigure.find(i); found != GazesByFigure.end()) {
            constexpr float turns = 0.3f; // seconds that the head needs to turn
            Gaze& gaze = found->second;
            gaze.Weight = std::clamp(gaze.Weight + (gaze.IsHeadTurningBack ? -1 : 1) * Time::Delta() / turns, 0.0f, 1.0f);
            TurnHeadTowards(body, *FigureModels[i], gaze.At,
                            {.All = SmoothStep(0, 1, gaze.Weight), .Body = 0.25f, .Clamp = 0.55f});
        }
    }
}
