#pragma once

struct CDataWDS { // the events feature follows a match's innings
    static void OnFirstIningStart() {}
    static void OnFirstInningComplete();
};
