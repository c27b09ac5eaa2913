#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "model/WorldTypes.h"
#include "model/YuanJunInfo.h"
#include "view/popup/PopupBaseView.h"
#include "view/shapes/WaitSign.h"

#include <vector>

class Button;
class CCLabelQJ;
class ListView;
class TableViewCell;
class WorldCityInfo;

/**
 * The frame of the popups that show a building of an alliance's territory in detail: its picture, its state
 * in a few lines, a list of players, and the button that removes it. A popup says in `open` how it differs,
 * and then what only it shows.
 *
 * The map may forget its tiles, and the building may be destroyed, while the popup is open. The popup then
 * keeps what it shows, and nothing more is done with the building.
 */
class TerritoryDetailFrame : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    ~TerritoryDetailFrame() override;
    /** Rows ask again when the troops that they wait for have arrived. */
    void requestDetail();
    /** The troops of another member. */
    void sendHome(const std::string& march);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

protected:
    TerritoryDetailFrame();

    struct Form
    {
        std::string picture; // of the building; may be empty
        float pictureScale = 1;
        float padPictureScale = 1; // on an HD pad
        std::vector<int> sheets = {7, 504, 500};
        /** The rows' notice, with a record's uid or, `byMarch`, its uuid: that row opens or closes. */
        const char* rowTapped = "";
        bool byMarch = false;
        /** `showNow` runs in each frame. */
        bool isLive = false;
        /** Shows what the map knows until the server tells more. */
        bool showsMapFirst = false;
        /** Also in another kingdom it says who may remove the building. */
        bool hintsAbroad = false;
        // The two questions before it is removed, with its name
        const char* removeText = "115344";
        const char* removeAgainText = "115355";
    };
    /** Builds the popup and asks for the detail; a building of another kingdom shows what the map knows. */
    bool open(const WorldCityInfo& tile, const Form& form);

    // What each popup adds. The tile's own record has the reply's values of building, name and owner by then.
    virtual void readDetail(const ValueDict* detail, WorldCityInfo& tile) = 0;
    /** The building's name when the reply has none; empty to leave it. */
    virtual std::string getUsualName(const ValueDict* detail, const WorldCityInfo& tile) const = 0;
    /** Whether the reply tells whose troops are in the building. */
    virtual bool hasOwner() const { return true; }
    enum class Refresh
    {
        full,
        quick // after a push
    };
    /** The lines of `m_state`. */
    virtual void showState(WorldCityInfo& tile, Refresh refresh) = 0;
    /** For a state without them. They stay hidden. */
    void hideTroops();
    /** Figures that run. */
    virtual void showNow(WorldCityInfo& /*tile*/) {}

    // The list: an entry may be of a class derived from YuanJunInfo.
    /** `m_list->cell<MyRow>(m_rows[index], ...)` */
    virtual TableViewCell* fillRow(int index) = 0;
    /** What an open row is higher than a closed one. */
    virtual float getOpenHeight(const YuanJunInfo& row) const = 0;
    /** The "army" of a reply, in place of what the list held. */
    void readArmy(const ValueDict* detail);
    /** The places that the alliance's members may still take, and the hint how there will be more. */
    void addPlaces();
    /** Of a kind of TerritoryDetailRow. */
    static YuanJunInfo* createPlace(int kind, bool canUse);
    bool isPlayerThere() const;
    /** A free place takes that member's place, so many rows before the end. */
    void replaceByPlace(RefObject* uid, int rowsBehind);

    /** Null once it is gone. */
    WorldCityInfo* findTile() const;
    static bool isOfOwnAlliance(const WorldCityInfo& tile);
    void refreshView();

    WorldCityType m_kind = WorldCityType::empty;
    int m_tileIndex = 0;
    AAreaState m_state = AAreaState::unknown; // as the last refresh found it
    bool m_isOwnAlliance = false;             // the building's, as the reply says
    int m_maxSoldier = 0;                     // 0 for no limit
    int m_alreadySoldier = 0;
    std::vector<CCSafeObject<YuanJunInfo>> m_rows;
    CCSafeObject<ListView> m_list;

    Bound<CCLabelQJ> m_statLabel;
    Bound<CCLabelQJ> m_defLabel1;
    Bound<CCLabelQJ> m_defLabel2;
    Bound<CCLabelQJ> m_troopLabel1;
    Bound<CCLabelQJ> m_troopLabel2;
    Bound<CCLabelQJ> m_timeLabel1;
    Bound<CCLabelQJ> m_timeLabel2;
    Bound<CCLabelQJ> m_speedAddText;
    Bound<CCLabelQJ> m_tipsLabel;
    Bound<CCLabelQJ> m_noDeadLabel;
    Bound<Node> m_bannerNode;
    Bound<Node> m_infoList;

private:
    void fitToWindow(const Node* root);
    void addPicture();
    void addList();
    void onNotSentHome(RefObject* result);
    void onDetailCallback(RefObject* object);
    void refreshState(WorldCityInfo& tile, Refresh refresh);
    void update(float seconds) override;
    void onCellClick(RefObject* key);

    void onWithdrawClick(RefObject* sender, unsigned event);
    void secondConfirm();
    void withdraw();
    void onTipBtnClick(RefObject* sender, unsigned event);

    Form m_form;
    int m_serverId = 0;
    bool m_isRequesting = false;
    WaitSign m_ring;

    Bound<Node> m_picNode;
    Bound<Node> m_bottomNode;
    Bound<Node> m_fireNode1;
    Bound<Node> m_fireNode2;
    Bound<Node> m_bgNode;
    Bound<Button> m_withdrawBtn;
    Bound<Button> m_tipBtn;
    Bound<CCLabelQJ> m_titleLabel;
    Bound<CCLabelQJ> m_titleTxt;
};
