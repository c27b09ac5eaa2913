/*
 * Declares the gathering panel and the cell of its troop grid. The panel owns the list of troops
 * and hands single entries to the cells, which turn them into a name, a count, a portrait and a
 * level. Layout loading fills the Bound members by name, so those names have to match the ones in
 * the layouts.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"
#include "scene/world/HeldTile.h"
#include "view/popup/PopupBaseView.h"

#include <vector>

class Button;
class CCLabelQJ;
class ListView;
class NineSprite;
class Sprite;
class ValueDict;

/** One type of soldiers among those that gather. */
class ResourceTroopInfo : public TableViewCell, public LayoutOwner
{
public:
    struct Troop
    {
        // Serves as the key into armyMap, and its last two digits give the level.
        std::string armyId;
        int count;
    };

    static ResourceTroopInfo* create(const Troop& troop);
    void setData(const Troop& troop);
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    using TableViewCell::init;
    // This overload would hide the inherited init functions by its name, which is why they are
    // brought back above.
    bool init(const Troop& troop);

    Bound<CCLabelQJ> m_nameTxt;
    Bound<CCLabelQJ> m_numTxt;
    Bound<Node> m_iconNode;
    Bound<Node> m_levelNode;
};

/** How gathering on a field goes: its speed, what is gathered so far, and the player's troops there. */
class ResourceTileInfoPopUpView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static ResourceTileInfoPopUpView* create(WorldCityInfo& tile);
    ~ResourceTileInfoPopUpView() override;
    void onExit() override;
    void update(float seconds) override;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    explicit ResourceTileInfoPopUpView(WorldCityInfo& tile);
    bool init() override;
    void refreshView();
    void showSpeed();
    void showBoostButton();
    void addTroopGrid(int introHeight);
    void getTroopData();
    void troopDataBack(ValueDict* march);
    bool isOnBoostButton(Touch* touch) const;
    void onToolUseBtnClick();

    // Read afresh on each update, so changes to the tile show up while the panel is open.
    HeldTile m_field;
    std::string m_owner; // when it opened
    // Stays empty until the server answers.
    std::vector<ResourceTroopInfo::Troop> m_troops;

    Bound<Node> m_totalNode;
    Bound<NineSprite> m_buildBG;
    Bound<CCLabelQJ> m_nameAndLevelText;
    Bound<Node> m_icon;
    Bound<CCLabelQJ> m_capLabel;
    Bound<CCLabelQJ> m_capText;
    Bound<CCLabelQJ> m_speedText;
    Bound<CCLabelQJ> m_speedAddText;
    Bound<CCLabelQJ> m_speedTimeText;
    Bound<Button> m_toolUseBtn;
    Bound<CCLabelQJ> m_alreadyGetText;
    Bound<CCLabelQJ> m_smalIntoTxt;
    Bound<CCLabelQJ> m_introText;
    Bound<Sprite> m_line;
    Bound<CCLabelQJ> m_troopTitleText;
    Bound<Node> m_listContainer;
    // Set in addTroopGrid alone, so it is null on a field that is not the player's own.
    CCSafeObject<ListView> m_grid;
};
