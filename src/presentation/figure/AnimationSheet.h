// Shows character models that are no players of a match: the people at the toss, or a sheet with one frame of each clip. `--scene
// AnimationSheet --screenshot FILE` makes a picture of this sheet, which shows whether the clips look right.
#pragma once

struct FigureSettings {
    std::string Role; // Batsman, Bowler, Keeper, Fielder, Umpire or Commentator
    std::string Clip; // empty: the model plays no clip
    float Frame = 0;
    float Turn = 0;         // degrees that the model is turned about the vertical axis
    std::string Side, Head; // names of a kit and of a face in resources/figures.xml
    int Number = 7;
    bool Mirrored = false;     // a left-handed player: mirrors the clip
    bool Plays = false;        // plays the clip, instead of showing one frame of it
    std::optional<Vec3> Place; // position, if the model does not stand in the rows
    std::string Cap;           // cap_01 or cap_02, for a role that has no cap by default
};
void Dress(SceneObject& figure, const FigureSettings& given); // `figure` is a copy of templates/Figure

class AnimationSheet : public Behaviour {
public:
    std::vector<FigureSettings> Figures;
    int Columns = 8;
    // metres between columns and between rows; with `Flat`, each row is below the one before, otherwise behind it
    float Across = 1.7f, Down = 2.3f;
    bool Flat = true;
    // Path of an animation controller. An umpire is added for each of its signals, so that new signals need not be listed.
    std::string Signals;
    bool Alone = true; // true if there is no other scene around the models: adds a sky and, unless `Flat`, grass

    void PlayOnce(size_t who, const std::string& clip); // plays a clip once on top of the model's own clip
    void UpdateOutfit(size_t who);                      // applies changes that were made to the entry in `Figures`
    void LookAt(size_t who, std::optional<Vec3> point); // turns the head towards a point; without a point, turns it back
    Ref<SceneObject> FindFigureModel(size_t who) const;

protected:
    void Start() override;
    void LateUpdate() override;

private:
    struct OneTimeClip {
        std::string Clip;
        float Frame = 0;
    };
    struct Gaze {
        Vec3 At;
        bool IsHeadTurningBack = false;
        float Weight = 0;
    };
    std::vector<Ref<SceneObject>> FigureModels;
    std::map<size_t, Gaze> GazesByFigure;
    std::map<size_t, OneTimeClip> OneTimeClipsByFigure;
    float ElapsedSeconds = 0;
};
