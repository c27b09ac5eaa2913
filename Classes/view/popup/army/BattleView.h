#pragma once

#include "Ext/Bindings.h"
#include "model/DrillsInfo.h"
#include "model/WorldTypes.h"
#include "view/popup/PopupBaseView.h"

#include <array>
#include <optional>
#include <vector>

class BattleViewOfDragon;
class Button;
class CCLabelQJ;
class ListView;
class NineSprite;
class Sprite;
class SystemLabel;
class ValueDict;
class WorldCityInfo;

/** The choice of troops, drill ground and dragon for a march, and its start. */
class BattleView : public PopupBaseView, public LayoutOwner
{
public:
    /**
     * `limitNum` is the room in the rally or the ally's city, `waitTimeIndex` how long a new rally waits, and
     * `targetType` tells of a target whose tile may not be loaded.
     */
    static BattleView* create(unsigned startIndex, unsigned targetIndex, unsigned haveOwner, float timeFactor,
                              int limitNum, MarchMethodType marchKind, int waitTimeIndex,
                              const std::string& teamId, WorldCityType targetType);
    ~BattleView() override;

    Node* getGuideNode(const std::string& name) override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;

private:
    struct DrillSlot
    {
        Bound<Sprite> normal;
        Bound<Sprite> flag;
        Bound<SystemLabel> march;
        Bound<Sprite> lock;
        Bound<Sprite> selected;
    };

    bool init(unsigned startIndex, unsigned targetIndex, unsigned haveOwner, float timeFactor, int limitNum,
              MarchMethodType marchKind, int waitTimeIndex, const std::string& teamId,
              WorldCityType targetType);
    static void loadResource();
    void loadRowSheet(float delay);
    bool addDragons();
    void fitWindow(bool hasDragons);
    void addList();
    void showFirstTexts();
    void startWaitingGuide();

    // The target
    /** Null when its tile is not loaded. */
    const WorldCityInfo* findTarget() const;
    bool isTarget(WorldCityType kind) const;
    bool hasTargetLeft() const;
    bool isBossTarget() const;
    std::optional<int> getStaminaCost() const;
    /** What a unit of the field's resource weighs. */
    int getUnitLoad() const;
    bool isTreasureTarget() const;

    // What it shows
    void generateData();
    void showEmptyHint();
    void updateInfo();
    void updateLoadInfo(RefObject* object);
    void warnOfNoLoad(bool carriesNothing);
    void makeArrTime(RefObject* object);
    void updateArmyNumber(RefObject* object);
    void followSoldiersAtHome(RefObject* object);
    void setAddBtnState();

    void gridTouched(int index);
    void onHelpClick(RefObject* sender, unsigned event);
    void onAddClick(RefObject* sender, unsigned event);
    void onAddStamineClick(RefObject* sender, unsigned event);

    // Filling the march: BattleViewFilling.cpp
    void onClickQuickBtn(RefObject* sender, unsigned event);
    void unselectAll();
    void selectAll();
    std::optional<int> getUnitsToFetch() const;
    int limitToField(const std::string& soldierId, int count, int units) const;
    void refreshRows();
    void updateCruMarchTroops(RefObject* object);
    void showDrills();
    void chooseDrill(int index);
    void onButtonCallback(RefObject* sender, unsigned event);
    static void setDrillIcon(Sprite* sprite, int position);
    void onFormation1Click(RefObject* sender, unsigned event);
    void onFormation2Click(RefObject* sender, unsigned event);
    void applyFormation(int slot);

    // Sending it: BattleViewDispatch.cpp
    void onClickMarchBtn(RefObject* sender, unsigned event);
    void notice();
    void checkCanMarch(RefObject* result);
    bool isBeingConfirmed() const;
    bool isFieldSpokenFor() const;
    void march();
    /** These two tell whether the march is on its way to the server. */
    bool dispatch(ValueDict* soldiers);
    bool handToMap(ValueDict* soldiers);
    void reportSpecialHunt() const;
    void callSuccess(ValueDict* params);

    unsigned m_startIndex = 0;
    unsigned m_targetIndex = 0;
    unsigned m_haveOwner = 0;
    float m_timeFactor = 1;
    int m_limitNum = 0;
    MarchMethodType m_marchKind = MarchMethodType::undecided;
    int m_waitTimeIndex = 0;
    std::string m_teamId;
    WorldCityType m_targetType = WorldCityType::empty;
    bool m_hasTarget = false;  // more than ground for a camp
    std::string m_ownerOfCity; // who lived there when the player chose it on the map

    std::vector<std::string> m_soldierIds; // as listed
    std::vector<CurDrillsInfo> m_drills;
    int m_selectedDrill = 0;
    std::string m_drillUuid;
    bool m_wasFilled = false;      // from now on an empty march is the player's choice
    bool m_isBeingChecked = false; // by the server

    CCSafeObject<ListView> m_tableView;
    CCSafeObject<BattleViewOfDragon> m_dragonView;
    std::array<DrillSlot, 5> m_slots;
    Bound<Button> m_marchBtn;
    Bound<Button> m_quickBtn;
    Bound<Button> m_helpBtn;
    Bound<Button> m_formationBtn1;
    Bound<Button> m_formationBtn2;
    Bound<Button> m_addBtn;
    Bound<CCLabelQJ> m_msg1Label; // chosen
    Bound<CCLabelQJ> m_msg2Label; // load or stamina
    Bound<CCLabelQJ> m_msg3Label; // capacity
    Bound<CCLabelQJ> m_timeLabel;
    Bound<CCLabelQJ> m_timeText;
    Bound<CCLabelQJ> m_hintText;
    Bound<CCLabelQJ> m_hintText1;
    Bound<Node> m_infoList;
    Bound<Node> m_downNode;
    Bound<Node> m_infoNode;
    Bound<Node> m_iconContainer;
    Bound<Node> m_stamineNode;
    Bound<Node> m_alertNode;
    Bound<Node> m_checkBoxContainer;
    Bound<Node> m_dragonNode;
    Bound<NineSprite> m_renderBG;
    Bound<Sprite> m_dibianSprite;
    Bound<Sprite> m_addIcon;
    Bound<Sprite> m_addIcon1;
};
