#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "model/AllianceInfoMember.h"
#include "model/RankType.h"
#include "view/popup/PopupBaseView.h"

#include <array>
#include <string>
#include <vector>

class CCLabelQJ;
class CCLabelQJTTF;
class ParticleBatchNode;
class SelfParticle;
class Sprite;
class ValueDict;

/** What a button of the bubble does. */
enum class AllianceButtonState
{
    mail,
    leaderTransfer,
    rankUp,
    rankDown,
    kick,
    acceptApplication,
    refuseApplication,
    leaderReplacement,
    kingChoice,
    teleportInvitation,
    gift,
    profile,
    applicationMessage,
    leaderOrder
};

/**
 * The bubble with what the player may do with a member, or with an applicant. The member's portrait flies
 * into its middle, and back when the bubble closes.
 */
class AllianceManagerFunView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    /** At a point of the window, beside the portrait. The list may drop the record meanwhile: it is kept. */
    static AllianceManagerFunView* create(AllianceInfoMember* member, const Point& start,
                                          bool unused = false);
    void refresh();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onExit() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    static constexpr int slots = 11;

    struct Button
    {
        const char* icon;
        const char* captionId;
        AllianceButtonState action;
    };
    struct ShownSlot
    {
        Node* node; // a member of the layout
        AllianceButtonState action;
    };

    class RankOrder;

    bool init(AllianceInfoMember* member, const Point& start);
    void flyIn();
    Point startInIcon();

    // The buttons
    bool isAlly() const;
    bool isSelf() const;
    bool mayChooseKing() const;
    Sprite* place(int slot, const Button& button);
    void setButtonState(Node* slot, AllianceButtonState action);
    void addButton(RankType right, int viewerRank);
    void gatherButtons(int viewerRank);
    void placeGathered();
    void showApplicant();
    void showKingChoice(bool shown);
    void showGift();
    void showBadge(Sprite* badge, int rank);

    // What they do
    void run(AllianceButtonState action);
    void remove();
    void ask(const std::string& question, Handler<> onYes);
    std::string named(const char* textId) const;
    void askForRank(int rank, Handler<> onYes);
    void changeRank(int rank);
    static void announce(const char* textId, const std::vector<std::string>& words);
    void sendMail();
    void sendGift();
    void showMessage();
    void decide(bool accepts);
    void accepted(ValueDict* params);
    void refused(ValueDict* params);
    void openOrders();
    void upRankFun();
    void downRankFun();
    void leaderTransFun();
    void leaderTransSuccess(RefObject* result);
    void leaderTransFailed(RefObject* result);
    void askToKick();
    void checkIfStorage(RefObject* notice);
    void secondConfirm();
    void kickOutFun();
    void kickedOut(RefObject* result);
    void askToReplaceLeader();
    void replaceLeaderFun();
    void replaceSuccess(ValueDict* params);
    void inviteTeleport();
    void shanRang1();
    void shanRang2();
    void shanRangSuccess(RefObject* result);

    // Effects
    void addParticle();
    void addParticleToBatch(SelfParticle* particle);
    void removeParticle(float seconds);
    void addCrowns(const char* prefix, int count, const Point& place);
    void rUpAni(float seconds);
    void rDownAni(float seconds);

    // Opening and closing
    void playFadeIn();
    void playFadeOut();
    void playFadeOutFinish(float seconds);
    void close();
    void onClickConfirm(RefObject* sender, unsigned event);
    void onClickCancel(RefObject* sender, unsigned event);

    CCSafeObject<AllianceInfoMember> m_member;
    Point m_start;
    bool m_isClosing = false;
    bool m_asksStorage = false;
    int m_membersBefore = 0; // with those whom a reply had taken off, when this one was to be expelled
    CCSafeObject<Sprite> m_picture;
    std::vector<Button> m_gathered;
    std::vector<ShownSlot> m_shown;
    std::vector<ParticleBatchNode*> m_batches; // children of m_parNode

    Bound<Node> m_icon;
    Bound<Node> m_clickNode;
    Bound<CCLabelQJTTF> m_nameTxt;
    std::array<Bound<Node>, slots> m_node;
    std::array<Bound<Node>, slots> m_btnNode;
    std::array<Bound<CCLabelQJ>, slots> m_nameText;
    std::array<Bound<Node>, slots> m_nodeClick;
    Bound<Node> m_parNode;
    Bound<Node> m_parNode2;
    Bound<Sprite> m_rankUp;
    Bound<Sprite> m_rankDown;
};
