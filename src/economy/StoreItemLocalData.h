// The grounds that the store shows
#pragma once

struct Sprite;

struct StoreItemStadium {
    std::string title, infoText; // `title` is the ground's key in the preferences, `infoText` its displayed name
    std::shared_ptr<const Sprite> mainSprite;
    std::string id; // id in the catalogue
    bool isFree = false, isComingSoon = false;
};
struct StoreItemLocalData {
    std::vector<StoreItemStadium> StadiumList;
};
