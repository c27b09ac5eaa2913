/*
 * Drives the panels around bookmarks by touch: the one that makes or changes a bookmark, the list
 * of bookmarks, and the one that takes coordinates. The fixture can put bookmarks straight into
 * the world's records, and reads the list through the rows that are on screen. Most tests go the
 * player's way, from a ring or a slid row to a panel and on to the map, and then compare the
 * world's records or what was sent to the server.
 */
#include "rings/Rings.h"

#include "Ext/GUI/InputFieldMultiLine.h"
#include "engine/control/EditBox.h"
#include "engine/input/KeyboardDispatcher.h"
#include "engine/input/TouchDispatcher.h"
#include "scene/world/AddFavorite.h"
#include "scene/world/FavoriteList.h"
#include "scene/world/MoveToView.h"
#include "view/popup/hud/UIComponent.h"

namespace
{
class BookmarkPanels : public Rings
{
protected:
    // The key is made of the tile and the kingdom, so the same tile in two kingdoms gives two
    // bookmarks. The height is 512 for all of them; two with the same x and kingdom would replace
    // each other.
    void keep(const char* name, int x, FavoriteType type, int kingdom, int time, bool isNew = false)
    {
        const Point place(x, 512);
        world->favoriteInfo[WorldController::getFavoriteKey(static_cast<int>(at(place)), kingdom)] = {
            place, name, type, isNew, kingdom, time};
    }
    // Ask for the rows again after each change instead of keeping a pointer, because the list
    // makes its rows anew when the bookmarks change.
    static std::vector<FavoriteListCell*> rows()
    {
        return findDownwards<FavoriteListCell>(top<FavoriteList>());
    }
    std::string names()
    {
        std::string all;
        for (FavoriteListCell* row : rows())
            all += std::string(all.empty() ? "" : " ") + text(row, "m_name");
        return all;
    }
    // The drag starts at a fixed point inside the row, found anew for each call, so it also works
    // for a row that has moved.
    void slideRow(FavoriteListCell* row, const Point& by)
    {
        const Point middle = row->convertToWorldSpace({302, 66});
        drag(middle, middle + by);
    }
};
} // namespace

TEST_F(BookmarkPanels, ABookmarkIsMadeChangedVisitedAndDeleted)
{
    lookAt(enemyCity);
    const Point tapped = enemyCity - Point(1, 1); // it stands on four tiles
    tapTile(tapped);
    EXPECT_EQ(text(ring(), "m_tilePoint"), "X:417, Y:506");
    tap(ring(), "m_addBtn");
    auto* add = panel<AddFavorite>();
    ASSERT_TRUE(add);
    EXPECT_FALSE(ring());
    tap(add, "m_icon3");
    picture("AddFavorite");
    tap(add, "m_btnOk");
    ASSERT_EQ(world->favoriteInfo.size(), 1u);
    const FavoriteTile& bookmark = world->favoriteInfo.begin()->second;
    EXPECT_EQ(bookmark.name, "Grumble");
    // The bookmark keeps the tile that was tapped, not the city's main tile.
    EXPECT_EQ(bookmark.point, tapped);
    EXPECT_EQ(bookmark.type, FavoriteType::enemy);

    takeHints();
    // This is another tile of the same city. The bookmark counts for the whole city, so its icon
    // gives a hint and opens no second panel.
    tapTile(enemyCity);
    picture("PlayerTile-bookmarked");
    tap(ring(), "m_faveIcon");
    EXPECT_EQ(takeHints(), localText("108873"));
    EXPECT_FALSE(panel<AddFavorite>());

    // Looking elsewhere first makes sure that the jump from the list really has to bring the map
    // back to the bookmark.
    lookAt({500, 500});
    openPanel<FavoriteList>();
    slideRow(rows().at(0), {-100, 0});
    picture("FavoriteList-slid");
    tap(rows().at(0), "m_editBG");
    ASSERT_TRUE(add = panel<AddFavorite>());
    picture("AddFavorite-over-list");
    findIn<InputFieldMultiLine>(add)->setText("Revenge will be mine");
    tap(add, "m_btnOk");
    // The typed name is longer than a bookmark may hold, so its end is lost.
    EXPECT_EQ(names(), "Revenge will be");

    tap(rows().at(0), "m_gotoTileBG1");
    awaitArea();
    EXPECT_EQ(popups(), 0);
    ASSERT_TRUE(ring());
    EXPECT_EQ(ring()->getTileIndex(), at(tapped));

    auto* list = openPanel<FavoriteList>();
    slideRow(rows().at(0), {-100, 0});
    tap(rows().at(0), "m_deleteBG");
    post(WorldController::favoriteAdded); // makes the rows anew while the question is open
    // The row that asked the question has been replaced by now. The answer must still delete the
    // right bookmark and not reach for that row.
    sayYesTo(localText("108526"));
    EXPECT_TRUE(world->favoriteInfo.empty());
    EXPECT_EQ(names(), "");
    EXPECT_TRUE(node(list, "m_noFavoTxt")->isVisible());
}

TEST_F(BookmarkPanels, AFieldsBookmarkIsNamedAfterItsTitle)
{
    tapTile(farm);
    tap(ring(), "m_addBtn");
    tap(panel<AddFavorite>(), "m_btnOk");
    ASSERT_EQ(world->favoriteInfo.size(), 1u);
    // A field's ring has the amount that is left as its title, so this amount becomes the name.
    EXPECT_EQ(world->favoriteInfo.begin()->second.name, "20,000");
}

TEST_F(BookmarkPanels, TheBackKeyClosesTheListBeforeTheOneThatIsEdited)
{
    keep("mine", 2, FavoriteType::plain, 1, 10);
    openPanel<FavoriteList>();
    slideRow(rows().at(0), {-100, 0});
    tap(rows().at(0), "m_editBG");
    // The panel for changing lies over the list and was opened later, yet the first press closes
    // the list and leaves the panel open.
    KeyDispatcher::shared()->backClicked();
    pass(1s);
    EXPECT_FALSE(top());
    EXPECT_TRUE(panel<AddFavorite>());
    KeyDispatcher::shared()->backClicked();
    EXPECT_FALSE(panel<AddFavorite>());
}

// "new" leads although it is from another kingdom and has the earliest time. Then come those of
// kingdom 1, the latest first (20 before 10), and last the one from kingdom 2. The bookmark in
// kingdom 5001 is not listed at all.
TEST_F(BookmarkPanels, NewOnesComeFirstThenThoseOfThisKingdom)
{
    keep("old", 1, FavoriteType::plain, 1, 10);
    keep("late", 2, FavoriteType::enemy, 1, 20);
    keep("abroad", 2, FavoriteType::enemy, 2, 30);
    keep("new", 3, FavoriteType::friendly, 2, 5, true);
    keep("battlefield", 4, FavoriteType::enemy, 5001, 40);
    auto* list = openPanel<FavoriteList>();
    EXPECT_EQ(names(), "new late old abroad");
    tap(list, "m_button4");
    EXPECT_EQ(names(), "late abroad");

    // A drag that goes mostly up or down scrolls and must not open the row. Dragged 40 to the
    // left, the row slides all the way to -278, and opening another row closes it.
    slideRow(rows().at(0), {-5, 60});
    pass(500ms);
    EXPECT_EQ(node(rows().at(0), "m_gotoButtonNode")->getPositionX(), 0);
    slideRow(rows().at(0), {-40, 0});
    EXPECT_EQ(node(rows().at(0), "m_gotoButtonNode")->getPositionX(), -278);
    slideRow(rows().at(1), {-40, 0});
    EXPECT_EQ(node(rows().at(0), "m_gotoButtonNode")->getPositionX(), 0);

    FavoriteList::closeThis();
    openPanel<FavoriteList>();
    // Once the list has been seen, "new" is an ordinary bookmark. It falls behind "abroad", which
    // is from the same kingdom but has the later time, 30 against 5.
    EXPECT_EQ(names(), "late old abroad new");
}

TEST_F(BookmarkPanels, ABookmarkAbroadIsRenamedThereByWhatWasTyped)
{
    keep("abroad", 2, FavoriteType::enemy, 2, 30);
    openPanel<FavoriteList>();
    slideRow(rows().at(0), {-100, 0});
    tap(rows().at(0), "m_editBG");
    auto* field = findIn<InputFieldMultiLine>(panel<AddFavorite>());
    ASSERT_TRUE(field);
    touch(field);
    EXPECT_EQ(field->getText(), "abroad");
    field->setText("far");
    touch(field);
    KeyboardDispatcher::shared()->keyboardMoved({}, false); // "Return" has closed it
    tap(panel<AddFavorite>(), "m_icon1");                   // ends the writing, and no more
    tap(panel<AddFavorite>(), "m_btnOk");
    EXPECT_EQ(names(), "far");
    // The tap on the first icon was spent on ending the writing, so the type has not changed. The
    // change is sent with the bookmark's own kingdom, not the player's.
    EXPECT_EQ(world->favoriteInfo.begin()->second.type, FavoriteType::enemy);
    EXPECT_EQ(server.sent("world.favo.add").back()["server"], "2");
}

TEST_F(BookmarkPanels, CoordinatesLeadOnlyToTilesOfKnownKingdoms)
{
    auto* view = open<MoveToView>();
    // Both helpers look the box up through the variable itself, so they keep working when a second
    // panel is opened and stored there.
    const auto box = [&](const char* holder) { return findIn<EditBox>(node(view, holder)); };
    const auto type = [&](const char* holder, const char* digits, bool returned)
    {
        box(holder)->openInput();
        EditBox::inputEnded(digits, returned);
    };
    EXPECT_EQ(box("m_xNode")->getText(), UIComponent::getInstance()->m_xCoordText->getString());
    // Ending the input cuts the number to the largest coordinate, 1200.
    type("m_xNode", "1500", true);
    EXPECT_EQ(box("m_xNode")->getText(), "1200");
    // Text that is set directly is not cut, so this tests the check behind the button: 1201 is
    // refused and the panel stays open.
    box("m_xNode")->setText("1201");
    tap(view, "m_GotoBtn");
    ASSERT_EQ(popups(), 1);

    type("m_xNode", "300", true);
    type("m_yNode", "700", true);
    // The tile is a possible one, but there is no kingdom 77, so the panel stays and says why.
    type("m_zNode", "77", true);
    tap(view, "m_GotoBtn");
    ASSERT_EQ(popups(), 1);
    EXPECT_EQ(text(view, "m_hintText"), localText("108757"));

    type("m_zNode", "2", true);
    tap(view, "m_GotoBtn");
    awaitArea();
    EXPECT_EQ(popups(), 0);
    EXPECT_EQ(player().currentServerId, 2);
    EXPECT_LT(onScreen({300, 700}).distance({width / 2, height / 2}), 128);

    lookAt({310, 700});
    view = open<MoveToView>();
    // The map has moved on to 310, yet the new panel still offers the 300 that was entered last.
    EXPECT_EQ(box("m_xNode")->getText(), "300");
    touch(Point(20, 600));
    EXPECT_EQ(popups(), 0);
}
