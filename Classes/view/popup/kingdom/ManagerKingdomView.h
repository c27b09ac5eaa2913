#pragma once

#include "view/popup/kingdom/KingdomRulersView.h"

class Button;

/** From here the king rules: offices, gifts, the kingdom's name, banner, palace and output. */
class ManagerKingdomView : public KingdomRulersView
{
public:
    // The king has changed something of the kingdom.
    static constexpr const char* nameChanged = "kingdom_name_change"; // its record has the new one
    static constexpr const char* bannerChanged = "kingdom_banner_change";
    static constexpr const char* palaceChanged = "kingdom_palace_change"; // these two with their code

    static ManagerKingdomView* create();
    ManagerKingdomView();
    ~ManagerKingdomView() override;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchMoved(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init() override;
    void useKingdomSheets();
    void addLight();
    void showTexts();

    void getOfficersData(ValueDict* reply);
    void takeKing(OfficeInfo& king, const ValueDict* entry, const std::string& kingdomName);
    void refreshBanner();
    void refreshKingdomName(RefObject* object);
    void refreshKingdomBanner(RefObject* code);
    void refreshKingdomPalace(RefObject* id);

    void highlightUnder(Touch* touch);
    void onChangeNameClick(RefObject* sender, unsigned event);
    void onResClick1(RefObject* sender, unsigned event);
    void onResClick2(RefObject* sender, unsigned event);
    void onResClick3(RefObject* sender, unsigned event);
    void onResClick4(RefObject* sender, unsigned event);

    // The output
    double secondsOfCoolDown() const;
    void refreshRes(int type);
    void checkResTime(float seconds);
    void onModifyResClick();
    void modifyOutputResSuccess(ValueDict* reply);

    Bound<Node> m_resNode;
    Bound<Node> m_flagNode;
    Bound<Node> m_flagArea;
    Bound<CCLabelQJ> m_resTxt;
    Bound<Button> m_nameBtn;
    Bound<Button> m_modifyBtn;
    Bound<Button> m_woodBtn;
    Bound<Button> m_foodBtn;
    Bound<Button> m_ironBtn;
    Bound<Button> m_stoneBtn;
    Bound<Button> m_changeBtn;
    Bound<Node> m_bannerAni;
    Bound<Node> m_palaceArea;
    Bound<Node> m_palaceNode;
    Bound<Node> m_palaceAni;
    Bound<Node> m_countryFlagNode;

    CCSafeObject<Node> m_lightNode; // on the button, while the kingdom can be renamed
    std::string m_banner;
    std::string m_palace = "301";
    // Each can be changed once.
    bool m_isBannerChanged = true;
    bool m_isPalaceChanged = true;
    double m_coolDownEnd = 0; // in milliseconds of the world map's clock
    int m_resource = -1;      // the favoured one
};
