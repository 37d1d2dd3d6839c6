// The side that a new player follows, and one to play against.
#pragma once
#include "data/QWTeamData.h"
#include "foundation/VQ_UIPage.h"

class Button;
class FigurePicture;
class Label;
class Picture;
class TeamSelectionPage;

class Team : public Behaviour { // one of the two cards
public:
    struct Attributes {
        int overall = 0, batting = 0, bowling = 0, fielding = 0;
    };
    Ref<TeamSelectionPage> teamSelectionPage;
    Ref<Label> name, batting, bowling, fielding;
    Ref<Picture> icone;
    Ref<FigurePicture> figure; // somebody in its kit
    Ref<Button> next, previous;
    Attributes attributes;

    static int userId();
    static void SetUserId(int teamId); // at once, for the whole game
    static int opponentId();
    static void SetOpponentId(int teamId);
    static void SetTeamID(bool isUser, int teamId);

    virtual void Initialize() {}
    virtual void SetProfileInformation(int teamId);
    virtual void SetAttributes(const Attributes& ratings);
    virtual void ClickedOnNext() {}
    virtual void ClickedOnPrevious() {}

    // Ids of the page's list; 0 where it has none.
    int GetNextTeamId(int teamId) const;
    int GetPreviousTeamId(int teamId) const;
    int GetSiblingTeamIdOf(int teamId) const;
    int GetRandomOpponentId() const;

private:
    const QWTeamDataList& Teams() const;
    Task<> Rate(int teamId);
    int Rated = 0; // who was asked for last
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

class CNewTeam : public Behaviour { // a button with a side's id on it
public:
    Ref<Button> n_Button;
    void OnChangeUserTeamclicked();

protected:
    void Start() override { OnChangeUserTeamclicked(); }
};
