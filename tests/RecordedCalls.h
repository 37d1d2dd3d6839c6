// Records the calls that a test's objects receive, in order, so that the test can compare them with what it expects.
#pragma once

using Lines = std::vector<std::string>;
inline Lines RecordedCalls;
inline Lines TakeRecordedCalls() { return std::exchange(RecordedCalls, {}); }

template <class Base> class Telling : public Base {
protected:
    void Say(const std::string& what) { RecordedCalls.push_back(this->Object().Name + " " + what); }
};
