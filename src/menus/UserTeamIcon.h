#pragma once

class UserTeamIcon : public Behaviour { // the first picture here or below shows the flag of the user's side
protected:
    void OnEnable() override;
};
class UserTeamName : public Behaviour { // the text here is its name
protected:
    void OnEnable() override;
};
