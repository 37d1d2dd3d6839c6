#pragma once

// Shows the flag of the user's team in the first picture of this object and its children.
class UserTeamIcon : public Behaviour {
protected:
    void OnEnable() override;
};
class UserTeamName : public Behaviour { // writes the name of the user's team into this object's label
protected:
    void OnEnable() override;
};
