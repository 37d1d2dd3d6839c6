// A picture of a player or an umpire on a page. The character is rendered once into a texture, in the kit of a team, and costs
// nothing after that. The pictures of a scene are rendered one after the other once it is loaded, visible ones first.
#pragma once
#include "platform/core/Tween.h"
#include "platform/maths/Maths.h"
#include "presentation/figure/AnimationSheet.h"

class CQBModelPlayer;
class Picture;
struct Texture;

class FigurePicture : public Behaviour {
public:
    // The character: its role, kit, face and pose. If `Figure` names no animation clip, the role decides the pose.
    FigureSettings Figure;
    Vec2 Pixels{512, 768}; // size of the rendered picture
    // position and target of the camera; the character stands at the origin and looks towards -z
    Vec3 From{0, 1.2f, -6.5f}, At{0, 1.1f, 0};
    float FieldOfView = 20.5f, Appears = 0.3f; // field of view in degrees; seconds in which the finished picture fades in

    // Shows a player of this team in the role that `Figure` names. A kit for test matches stays white. If `isOwn`, also
    // saves the kit and the players' looks, because after the next start pictures are drawn before the user's team is known.
    void Show(int teamId, const std::string& kit, bool isOwn = true);
    void ShowPlayer(const CQBModelPlayer& player); // shows this player in the kit of the user's team

protected:
    void Awake() override;
    void OnDestroy() override;

private:
    static Routine RenderQueuedPictures();
    void SetKitAndChoosePlayer(const std::string& kit, const std::string& men);
    void QueueRendering();
    void BuildStudioScene();
    void ShowRenderedPicture();
    Ref<Picture> PictureShowingFigure;
    Ref<SceneObject> StudioScene;
    std::shared_ptr<Texture> RenderTexture;
    Tween FadeIn;
    // index among the team's players who fit the role, so that a page with several pictures shows different players
    size_t PlayerIndexWithinRole = 0;
    static inline std::vector<Ref<FigurePicture>> RenderQueue;
    static inline RoutineHandle PictureRenderRoutine;
};
