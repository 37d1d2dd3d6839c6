// Records the calls that a test's objects receive, in order, so that the test can compare them with what it expects.
#pragma once

using Lines = std::vector<std::string>;
inline Lines RecordedCalls;
inline Lines TakeRecordedCalls() { return std::exchange(RecordedCalls, {}); }

template <class Base> class CallRecorder : public Base {
protected:
    void RecordCall(const std::string& what) { RecordedCalls.push_back(this->Object().Name + " " + what); }
};
