// Service<Backend>().Inventory(): the one object that answers for an outside service. Tests may put another in its place.
#pragma once

template <class T> T& Service();
