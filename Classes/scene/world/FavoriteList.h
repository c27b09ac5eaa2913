/*
 * Declares the popup that lists map bookmarks and the cell that stands for one of them. The list
 * keeps its bookmarks by value in a vector, beside a tab number that is either allKinds or a
 * FavoriteType. A cell is built from one bookmark and a pointer to its list, and as a friend of
 * the list it can reach the private members there. Both classes are layout owners, so their Bound
 * members are filled in by name through onAssignCCBMemberVariable and are of no use before the
 * layout is loaded.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"
#include "model/FavoriteTile.h"
#include "view/popup/PopupBaseView.h"

#include <vector>

class Button;
class CCLabelQJ;
class ListView;
class NineSprite;
class Sprite;
class SystemLabel;

/** The player's bookmarks of the map: all of them, or one kind. */
class FavoriteList : public PopupBaseView, public LayoutOwner
{
public:
    static FavoriteList* create();
    bool init() override;
    void onExit() override;
    // The unnamed argument with its default lets the same method take a notice's object or be
    // called directly with nothing.
    void updateList(RefObject* = nullptr);
    static void closeThis();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    friend class FavoriteListCell;
    static constexpr int allKinds = -1;

    static Size cellSize();
    void sortFavoriteList();
    void highlightTab();
    void onClickButtonTab(RefObject* sender, unsigned event);

    int m_tab = allKinds;             // else a FavoriteType
    // Holds values, so sorting or refilling the vector makes pointers and references into it
    // stale.
    std::vector<FavoriteTile> m_rows; // from the top

    Bound<NineSprite> m_subNodeBg;
    Bound<Button> m_button1;
    Bound<Button> m_button2;
    Bound<Button> m_button3;
    Bound<Button> m_button4;
    Bound<CCLabelQJ> m_noFavoTxt;
    Bound<Node> m_subNode;
    CCSafeObject<ListView> m_table;
};

/** A tap goes to the bookmark; sliding it to the left uncovers the buttons that change and delete it. */
class FavoriteListCell : public TableViewCell, public LayoutOwner, public TouchDelegate
{
public:
    static FavoriteListCell* create(const FavoriteTile& bookmark, FavoriteList* list);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchMoved(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;
    void ccTouchCancelled(Touch* touch, TouchEvent* event) override;

private:
    static constexpr const char* shutAll = "world_favo_reset_position";

    enum class Slide
    {
        none,
        opening,
        closing
    };

    using TableViewCell::init;
    // The using-declaration above keeps the base's init visible, which this overload with two
    // arguments would otherwise hide.
    bool init(const FavoriteTile& bookmark, FavoriteList* list);
    void addNewBadge();
    unsigned getTileIndex() const;
    void updateListCellPosition(RefObject* = nullptr);
    void endTouch();

    void onGotoFavoriteTile();
    void onEditFavorite();
    void onDeleteFavorite();

    FavoriteTile m_bookmark;
    // A plain pointer that owns nothing: it is good only while the list lives, unlike the bookmark
    // above, which is the cell's own copy.
    FavoriteList* m_list = nullptr;
    bool m_isTap = true;
    Slide m_slide = Slide::none;
    bool m_isOpened = false;

    Bound<Node> m_gotoButtonNode;
    Bound<NineSprite> m_gotoTileBG1;
    Bound<Sprite> m_icon;
    Bound<SystemLabel> m_name;
    Bound<CCLabelQJ> m_position;
    Bound<NineSprite> m_editBG;
    Bound<CCLabelQJ> m_editLabel;
    Bound<NineSprite> m_deleteBG;
    Bound<CCLabelQJ> m_deleteLabel;
};
