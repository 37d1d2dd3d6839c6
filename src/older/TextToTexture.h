#pragma once

class Renderer;

// Shows a short text on a row of small meshes, with one letter on each.
class TextToTexture : public Behaviour {
public:
    std::vector<Ref<Renderer>> meshFilters; // in reading order; the first four vertices of each mesh carry the letter
    void SetText(const std::string& text) { CreateTextTexture(text); }
    void CreateTextTexture(std::string_view text);

protected:
    void Start() override { CreateTextTexture("5"); }
};
