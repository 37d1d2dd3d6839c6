#pragma once

class Renderer;

// Writes a short text on a row of small meshes, a letter on each.
class TextToTexture : public Behaviour {
public:
    std::vector<Ref<Renderer>> meshFilters; // in reading order; the first four corners are the letter's
    void SetText(const std::string& text) { CreateTextTexture(text); }
    void CreateTextTexture(std::string_view text);

protected:
    void Start() override { CreateTextTexture("5"); }
};
