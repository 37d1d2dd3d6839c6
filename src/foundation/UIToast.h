#pragma once
#include <deque>

class Group;
class Label;
class SignalBus;
enum class VQ_UIPage_EUIPageId;

struct UIShowToastSignal {
    std::string Message;
    float Duration = 0;
};

// Shows messages one after the other, each for a moment.
class UIToast : public Behaviour {
public:
    struct PendingToast {
        std::string Message;
        float Duration = 0;
        bool HasBeenCutShort = false;
    };
    float m_ToastDuration = 1, m_FadeDuration = 0.2f;
    Ref<Group> m_CanvasGroup;
    Ref<Label> m_Text;
    // Where it would hide what one reads it waits: until none of these pages is open, and one of those that leave it room.
    std::vector<VQ_UIPage_EUIPageId> m_NotOver, m_Over;
    bool m_IsPatient = false; // it also waits until no other text lies there, and nothing has come or gone for a while

    void Construct(std::shared_ptr<SignalBus> signalBus); // by the container, once the bus exists
    void OnShowToast(const UIShowToastSignal& signal);
    void TakeBack(const std::string& message); // he knows it by now
    Routine DequeueAndShowToasts();

protected:
    void OnDestroy() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    bool HasRoom() const;
    bool LiesOverText() const;
    Routine RoomThatLasts();
    Routine Fade(float from, float to);
    std::shared_ptr<SignalBus> m_SignalBus;
    std::deque<PendingToast> m_PendingToasts;
    RoutineHandle m_DequeueAndShowToastsCoroutine;
};
