// The page on which a new user chooses a team and an opponent.
#pragma once
#include "data/QWTeamData.h"
#include "foundation/VQ_UIPage.h"

class Button;
class FigurePicture;
class Label;
class Picture;
class TeamSelectionPage;

class Team : public Behaviour { // the card of the user's team or of the opponent
public:
    struct Attributes {
        int overall = 0, batting = 0, bowling = 0, fielding = 0;
    };
    Ref<TeamSelectionPage> teamSelectionPage;
    Ref<Label> name, batting, bowling, fielding;
    Ref<Picture> icone;
    Ref<FigurePicture> figure; // a player in the team's kit
    Ref<Button> next, previous;
    Attributes attributes;

    static int userId();
    static void SetUserId(int teamId); // changes the user's team in the whole game, not only on this page
    static int opponentId();
    static void SetOpponentId(int teamId);
    static void SetTeamID(bool isUser, int teamId);

    virtual void Initialize() {}
    virtual void SetProfileInformation(int teamId);
    virtual void SetAttributes(const Attributes& ratings);
    virtual void ClickedOnNext() {}
    virtual void ClickedOnPrevious() {}

    // These functions return the id of a team from the page's list, or 0 if there is no such team.
    int GetNextTeamId(int teamId) const;
    int GetPreviousTeamId(int teamId) const;
    int GetSiblingTeamIdOf(int teamId) const;
    int GetRandomOpponentId() const;

private:
    const QWTeamDataList& Teams() const;
    Task<> ShowRatingWhenComputed(int teamId);
    int RatingRequestTeamId = 0; // id of the team whose rating was requested last
};

class TeamSelectionPage : public VQ_UIPage {
public:
    Ref<Button> selectButton;
    QWTeamDataList teamData;
    Ref<Team> MyProfile, OpponentProfile;
    void Init() override;
    void OnStart() override;
    void Assigne();
};

class CNewTeam : public Behaviour { // a button that selects the team whose id is written on it
public:
    Ref<Button> n_Button;
    void OnChangeUserTeamclicked();

protected:
    void Start() override { OnChangeUserTeamclicked(); }
};
