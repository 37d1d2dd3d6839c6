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
        bool WasInterrupted = false;
    };
    float m_ToastDuration = 1, m_FadeDuration = 0.2f;
    Ref<Group> m_CanvasGroup;
    Ref<Label> m_Text;
    // Pages that decide when a message may be shown. It waits while a page of `m_NotOver` is open. If `m_Over` is not empty, it
    // also waits until one of those pages is open.
    std::vector<VQ_UIPage_EUIPageId> m_NotOver, m_Over;
    bool m_IsPatient = false; // the message also waits until it would cover no text, and until that has been so for two seconds

    void Construct(std::shared_ptr<SignalBus> signalBus); // called once the signal bus exists
    void OnShowToast(const UIShowToastSignal& signal);
    // removes a message that is still waiting, because the user knows its content already
    void CancelMessage(const std::string& message);
    Routine DequeueAndShowToasts();

protected:
    void OnDestroy() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    bool CanShow() const;
    bool CoversText() const;
    Routine WaitUntilShowable();
    Routine Fade(float from, float to);
    std::shared_ptr<SignalBus> m_SignalBus;
    std::deque<PendingToast> m_PendingToasts;
    RoutineHandle m_DequeueAndShowToastsCoroutine;
};
