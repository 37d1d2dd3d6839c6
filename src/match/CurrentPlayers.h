// The players who bowl and keep wicket at the moment; null outside a match.
#pragma once

class CBowler;
class CWicketKeeper;

Ref<CBowler> CurrentBowler();
Ref<CWicketKeeper> CurrentWicketKeeper();
