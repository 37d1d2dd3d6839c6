#pragma once

class CascadedShadowRenderer : public Behaviour {
};
