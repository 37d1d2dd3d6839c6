// Records the calls that a test's objects receive, in order, so that the test can compare them with what it expects.
#pragma once

using Lines = std::vector<std::string>;
inline Lines Heard;
inline Lines TakeHeard() { return std::exchange(Heard, {}); }

template <class Base> class Telling : public Base {
protected:
    void Say(const std::string& what) { Heard.push_back(this->Object().Name + " " + what); }
};
