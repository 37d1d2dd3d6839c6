// A board at the boundary that shows its adverts one after the other.
#pragma once

class Material;

class PerimeterScrolling : public Behaviour {
public:
    std::shared_ptr<Material> m_matScroll;
    int m_nNumberOfBanners = 6;
    float m_fTimeBetweenScroll = 5, m_fScrollSpeed = 0.002f, m_fIncrementValue = 0.16666667f, m_fInitialXOffset = 0;
    Routine ScrollTexture();

protected:
    void Awake() override;
    void OnEnable() override;

private:
    float Offset = 0;
    void SetOffset(float offset);
};
