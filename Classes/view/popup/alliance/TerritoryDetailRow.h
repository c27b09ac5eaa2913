#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"
#include "model/WorldTypes.h"
#include "model/YuanJunInfo.h"

class CCLabelQJ;
class NineSprite;
class Sprite;

/**
 * A row in the list of a TerritoryDetailFrame. A tap on a player's row opens it, which makes it higher; what
 * it has to show then hangs below the rest.
 */
class TerritoryDetailRow : public TableViewCell, public LayoutOwner, public TouchDelegate
{
public:
    /** What a record stands for: its `getIndex`. */
    enum Kind
    {
        person = 0,
        losses = 1, // a player and his dead soldiers
        freePlace = 2,
        scienceHint = 3,
        lockedPlace = 4
    };

    ~TerritoryDetailRow() override;
    /** What an open row gains by its soldiers, two to a line, and by a button below them. */
    static float getSoldiersHeight(const YuanJunInfo& info, bool hasButton = false);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

protected:
    TerritoryDetailRow();
    /** First in `init`. */
    void loadRow();
    /** First in `setData`: the name and the parts that the kind shows; an open row is so much higher. */
    void show(YuanJunInfo* info, float openHeight);
    /** Of an open row, in `m_renderBg`. */
    void showSoldiers();
    /** Also the one that the player has uploaded. */
    void showPortrait();
    void showIcon(const std::string& frame);
    virtual void onTap() = 0;

    CCSafeObject<YuanJunInfo> m_info;
    Bound<CCLabelQJ> m_nameTxt;
    Bound<CCLabelQJ> m_armyNum;
    Bound<CCLabelQJ> m_statusTxt;
    Bound<CCLabelQJ> m_woodTxt;
    Bound<CCLabelQJ> m_foodTxt;
    Bound<CCLabelQJ> m_ironTxt;
    Bound<CCLabelQJ> m_stoneTxt;
    Bound<CCLabelQJ> m_tipTxt;
    Bound<CCLabelQJ> m_scienceTxt;
    Bound<NineSprite> m_renderBg;
    Bound<NineSprite> m_jiaruBg;
    Bound<Node> m_icon;
    Bound<Node> m_resNode;
    Bound<Node> m_unUseNode;
    Bound<Node> m_moveNode;
    Bound<Node> m_arrow;
    Bound<Node> m_clickArea;
    Bound<Node> m_scienceNode;
    Bound<Node> m_bgNodee;
    Bound<Sprite> m_joinNode;
};

/** A player's troops in a building or on their way there, or a place for such. */
class TerritoryTroopsRow : public TerritoryDetailRow
{
public:
    struct Building
    {
        AAreaState state;
        int tileIndex;
        WorldCityType kind;
        bool isOwnAlliance;
    };
    /** Officers may do that with other members, in a building of their alliance. */
    static bool canSendHome(const YuanJunInfo& info, bool isOwnAlliance);

    void setData(YuanJunInfo* info, const Building& building);

protected:
    bool init(YuanJunInfo* info, const Building& building);

    // Notices: a tap, with the march's uuid; who was sent home, with his uid
    virtual const char* getTapNotice() const = 0;
    virtual const char* getSentHomeNotice() const = 0;
    /** Of a free place. */
    virtual std::string getPlaceText() const = 0;
    /** Of troops that are there. */
    virtual std::string getStatusText() const = 0;
    /** An open row has room for the button whenever `canSendHome`. */
    virtual bool hasHomeButton() const = 0;

    Building m_building = {};

private:
    void showMarch();
    void addHomeButton();
    void updateTime(float seconds);
    void attendRally();
    void onTap() override;
    void onQianfanClick(RefObject* sender, unsigned event);
};
