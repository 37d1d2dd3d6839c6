// The grounds that the store may show, as the store describes them.
#pragma once

struct Sprite;

struct StoreItemStadium {
    std::string title, infoText; // the ground's name for preferences; the one that is shown
    std::shared_ptr<const Sprite> mainSprite;
    std::string id; // in the catalogue
    bool isFree = false, isComingSoon = false;
};
struct StoreItemLocalData {
    std::vector<StoreItemStadium> StadiumList;
};
