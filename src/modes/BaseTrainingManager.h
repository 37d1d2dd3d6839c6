// A drill: so many balls in the nets, and something to do with them. It judges every ball, and ends itself.
#pragma once

class CCareerModeManager;
struct CBallDataVO;

class BaseTrainingManager : public Behaviour {
public:
    virtual void RegisterEvents();
    virtual void UnRegisterEvents();
    virtual void OnTrainingComplete() { End(true); }
    virtual void OnTrainingFailed() { End(false); }
    virtual void OnBallResetDone() = 0;
    virtual std::string Advice() const { return ""; } // after a ball that does not count; "" where the stroke tells why
    bool HasEnded() const { return IsOver; }

protected:
    void OnDestroy() override { UnRegisterEvents(); }
    static CCareerModeManager& Career();
    static std::shared_ptr<CBallDataVO> LastBall();
    static void Count(int balls, int tasks); // begins the counters that the display shows

private:
    void End(bool isCompleted);
    int Listener = 0;
    bool IsOver = false;
};
