// Shows the running match, blurred, in the `Picture` on the same object, as the background of a page. If the device draws no
// post-processing effects, the `Picture` is hidden.
#pragma once

class BlurredScene : public Behaviour {
protected:
    void OnEnable() override;
    void LateUpdate() override;
    void OnDisable() override;

private:
    void SetBlurredCopyEnabled(bool isEnabled);
};
