// Plays single clips by name on any object with joints: one after the other, faded into each other, or mixed on top. Clips that
// are not loaded yet are downloaded first, and play as soon as they arrive. Players in a match are animated by an `Animator`
// instead.
#pragma once

class PoseMixer;
enum class CAnimationEnums_BowlerAnimation;
struct Clip;

enum class WrapMode { Once, Loop, ClampForever };

struct AnimationClipState {
    std::string Name;
    std::shared_ptr<const Clip> Animation;
    WrapMode Mode = WrapMode::Once;
    double Time = 0; // position in the clip, in seconds
    // `Weight` is the clip's current share in the pose; it fades towards the share `TargetWeight`.
    float Speed = 1, Weight = 0, TargetWeight = 1;
    float Fade = 0; // seconds for a fade from 0 to 1
    float Length() const;
};

struct CAnimationStatus { // a clip in the cache
    std::shared_ptr<const Clip> m_clip;
    int m_count = 0;       // how often the clip was played, minus one for each clip that has left the cache since
    double m_timeStep = 0; // real time at which the clip was last played, in seconds
    std::string m_name;
    int CompareTo(const CAnimationStatus& other) const; // sorts by how often the clips were played, and then by when
};

class CAnimationController;
class CAnimationGetter { // a clip that is being downloaded, and how to play it afterwards
public:
    enum class eAnimationType { NormalPlay, CrossFade, Additional };
    CAnimationGetter(std::string name, eAnimationType type, WrapMode mode, float crossFade = 0, float weight = 1);
    void GameUpdate();
    bool IsAnimationReceived() const { return !m_bWaiting4Animation; }
    const std::shared_ptr<const Clip>& GetAnimationClip() const { return m_clipRecived; }

    bool m_bWaiting4Animation = true;
    std::string m_animNameWaiting4;
    std::shared_ptr<const Clip> m_clipRecived;
    eAnimationType m_Type{};
    float m_CrossFadeTime = 0, m_Weight = 1;
    WrapMode m_mode{};
};

class CAnimationController : public Behaviour {
public:
    using eAnimationType = CAnimationGetter::eAnimationType;
    static constexpr int m_maxAnimationCache = 5, m_standardFPS = 30;

    CAnimationController();
    ~CAnimationController() override;
    void PlayAnimation(const std::string& name, WrapMode mode);
    void PlayAnimationCrossFade(const std::string& name, float fade, WrapMode mode);
    void PlayAnimationAdditional(const std::string& name, int percentage, float fade);
    void PlayAnimation(CAnimationEnums_BowlerAnimation animation, WrapMode mode); // plays only a clip that is already loaded
    template <class E>
        requires std::is_enum_v<E>
    void PlayAnimation(E animation, WrapMode mode) {
        PlayAnimation(ClipNameOf(animation), mode);
    }
    template <class E> void CrossfadeAnimationTo(E animation, float fade, WrapMode mode) {
        PlayAnimationCrossFade(ClipNameOf(animation), fade, mode);
    }
    template <class E> void PlayAdditionalAnimation(E animation, int percentage, float fade) {
        PlayAnimationAdditional(ClipNameOf(animation), percentage, fade);
    }
    void SetAnimationUpdateSpeed(float speed);
    void PauseAnimation() { SetAnimationUpdateSpeed(0); }
    void ResumeAnimation() { SetAnimationUpdateSpeed(1); }
    bool SetAnimationAtFrame(int frame) { return SetAnimationAtTime(static_cast<float>(frame) / m_standardFPS); }
    bool SetAnimationAtTime(float seconds); // returns false if no clip is playing, or if the clip ends earlier
    void StopAllAdditionalAnimations();
    bool IsPlaying() const { return m_currentAnimation || !m_currentAnimationAdditional.empty(); }
    bool AnimationControllerReady() const { return m_lstOfAniamtionToDownload.empty(); }
    void SampleAnimationOnce(); // applies the current pose to the joints at once

    std::shared_ptr<AnimationClipState> m_currentAnimation;
    std::vector<std::shared_ptr<AnimationClipState>> m_currentAnimationAdditional; // in the order in which they were added
    float m_speedOfAnimation = 1;
    std::vector<CAnimationGetter> m_lstOfAniamtionToDownload;
    std::vector<CAnimationStatus> m_lstOfAnimationStatus;

protected:
    void Update() override;

private:
    template <class E> static std::string ClipNameOf(E animation) {
        return ClipNameOf(typeid(E), static_cast<int64_t>(animation));
    }
    static std::string ClipNameOf(const std::type_info& names, int64_t member);
    bool PresentInList(const std::string& name);
    void AddToDownloadList(const std::string& name, eAnimationType type, WrapMode mode, float fade = 0, float weight = 1);
    void PlayRecivedAnimation(const CAnimationGetter& request);
    void RemoveLastAnimation();
    std::shared_ptr<AnimationClipState> CreateClipState(const std::string& name, WrapMode mode);
    void PlayLoadedClip(const std::string& name, WrapMode mode, float fade);
    void Blend(const std::string& name, float weight, float fade);
    std::shared_ptr<AnimationClipState> m_ClipFadingOut; // the previous clip, which fades out while the current one fades in
    std::unique_ptr<PoseMixer> m_animationComponent;
};

class CAnimationAssets : public Behaviour { // clips that belong to a scene
public:
    std::vector<std::shared_ptr<const Clip>> m_Clips;
};
