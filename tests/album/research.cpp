/*
 * Shows the academy's science views and the popup for a single science, open and locked. The
 * building is looked up when a page runs, as there is none yet while the list is built at program
 * start.
 */
#include "album/Album.h"

#include "view/popup/research/ScienceListView.h"
#include "view/popup/research/SciencePopupView.h"
#include "view/popup/research/ScienceView.h"

namespace
{
constexpr int academy = 403;

const Album::Pages pages = {
    {"ScienceListView", [](Album& a) { a.openPanel<ScienceListView>(a.building(academy)); }},
    {"ScienceView", [](Album& a) { a.openPanel<ScienceView>(a.building(academy), 229994); }},
    {"ScienceView army", [](Album& a) { a.openPanel<ScienceView>(a.building(academy), 229991); }},
    {"SciencePopupView", [](Album& a) { a.open<SciencePopupView>(750000); }},
    {"SciencePopupView locked", [](Album& a) { a.open<SciencePopupView>(740100); }},
};

const Album::Chapter chapter("research", pages);
} // namespace
