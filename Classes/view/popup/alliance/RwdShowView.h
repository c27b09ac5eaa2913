/*
 * Declares a popup that shows a few rewards as text and lets the player claim them from the
 * server. Its widgets are Bound members that the layout fills by name through the two resolver
 * overrides, so they can be used only after loading. The reward parameter and the mode are kept as
 * members.
 */
#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"
#include "view/shapes/TapBeside.h"

#include <array>
#include <vector>

class Button;
class CCLabelQJ;

/** One to three rewards of the sign-in panel, and the button that takes them. */
class RwdShowView : public PopupBaseView, public LayoutOwner, public TapBeside
{
public:
    /* Unscoped, so a value converts by itself to the int that create and init take and
       m_rewardMode holds. */
    enum Mode
    {
        signIn = 0,
        contribution = 1
    };

    /** Rewards are "kind,item,count". The parameter says which the server is asked for. */
    static RwdShowView* create(const std::vector<std::string>& rewards, bool canReceive,
                               const std::string& rewardParam, int mode);
    void updateData(RefObject* result);

    bool needsReading() const override { return true; }
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    struct Place
    {
        Bound<Node> giftNode, picNode;
        Bound<CCLabelQJ> nameLabel, desLabel;
    };

    bool init(const std::vector<std::string>& rewards, bool canReceive, const std::string& rewardParam,
              int mode);
    void showRewards(const std::vector<std::string>& rewards);
    /* Static: it works on the given place alone and can't reach the popup's state. */
    static void showReward(Place& place, const std::string& reward);
    void onClickOkBtn(RefObject* sender, unsigned event);

    std::string m_rewardParam;
    int m_rewardMode = signIn;
    std::array<Place, 4> m_places;
    Bound<Node> m_touchNode;
    Bound<CCLabelQJ> m_titleTTF;
    Bound<Button> m_btnOk;
};
