// Somebody of the game on a page: drawn once into the picture beside it, in the kit of a side, and then at no cost. The scene's
// pictures are drawn one after the other as soon as it is loaded, those that can be seen first.
#pragma once
#include "platform/core/Tween.h"
#include "platform/maths/Maths.h"
#include "presentation/figure/AnimationSheet.h"

class CQBModelPlayer;
class Picture;
struct Texture;

class FigurePicture : public Behaviour {
public:
    SheetFigure Figure;    // without a clip he stands as his role has him, which this camera sees from head to foot, bat and all
    Vec2 Pixels{512, 768}; // of the drawing
    Vec3 From{0, 1.2f, -6.5f}, At{0, 1.1f, 0}; // of the camera: the figure stands at 0 0 0 and looks to -z
    float FieldOfView = 20.5f, Appears = 0.3f; // degrees; seconds

    void Show(int teamId, const std::string& kit, bool isOwn = true); // a man of that side who does the same; whites stay whites
    void ShowPlayer(const CQBModelPlayer& player);                    // of the user's side

protected:
    void Awake() override;
    void OnDestroy() override;

private:
    static Routine DrawAll();
    void Wear(const std::string& kit, const std::string& men);
    void Ask(); // for a new drawing
    void SetUp();
    void Finish();
    Ref<Picture> Shown;
    Ref<SceneObject> Stage;
    std::shared_ptr<Texture> Drawing;
    Tween Appearing;
    size_t Place = 0; // chooses among the men of a side, so that a page with several figures shows several
    static inline std::vector<Ref<FigurePicture>> Waiting;
    static inline RoutineHandle Work;
};
