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

// Shows short messages one after the other.
class UIToast : public Behaviour {
public:
    struct PendingToast {
        std::string Message;
        float Duration = 0;
        bool IsToastShownAgain = false;
    };
    float m_ToastDuration = 1, m_FadeDuration = 0.2f;
    Ref<Group> m_CanvasGroup;
    Ref<Label> m_Text;
    // Messages wait while a page of `m_NotOver` is open. If `m_Over` has entries, one of these pages must be open, too.
    std::vector<VQ_UIPage_EUIPageId> m_NotOver, m_Over;
    bool m_IsPatient = false; // if true, messages also wait until their place has been free of other texts for two seconds

    void Construct(std::shared_ptr<SignalBus> signalBus); // called once the signal bus exists
    void OnShowToast(const UIShowToastSignal& signal);
    // removes a message that is still waiting, because the user knows its content already
    void CancelPendingToasts(const std::string& message);
    void Clear(); // removes all messages, also the one that is shown
    Routine DequeueAndShowToasts();

protected:
    void OnDestroy() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    bool CanShowOnOpenPages() const;
    bool WouldCoverText() const;
    Routine WaitUntilShowable();
    Routine Fade(float from, float to);
    std::shared_ptr<SignalBus> m_SignalBus;
    std::deque<PendingToast> m_PendingToasts;
    RoutineHandle m_DequeueAndShowToastsCoroutine;
};
