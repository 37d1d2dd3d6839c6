// Who plays at this moment. Empty where nobody is there yet, or any more.
#pragma once

class CBowler;
class CWicketKeeper;

Ref<CBowler> BowlerNow();
Ref<CWicketKeeper> KeeperNow();
