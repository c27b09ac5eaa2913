#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <array>
#include <string>
#include <vector>

class CCLabelQJ;
class ScrollView;
class Sprite;
class ValueDict;
class ZVHttpClient;
class ZVHttpResponse;

/**
 * The player's first year in the game, as a timeline that begins at the bottom. It is added to the scene
 * itself, beside the other popups, and takes itself away.
 */
class AnniversaryInfoView : public PopupBaseView, public LayoutOwner, public TouchDelegate, public KeyDelegate
{
public:
    static AnniversaryInfoView* create();

    /** The text as a value in the gateway's requests: "+" for a space. */
    static std::string UrlEncode(const std::string& text);
    /** "img_url", or "errorCode" and "errorMsg". */
    static ValueDict* parseResponseData(const std::string& reply);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    void onEnter() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void keyBackClicked() override { close(); }
    bool isClickSwallowed() override { return true; }

private:
    struct Milestone
    {
        const char* text; // its id
        int time;
    };

    bool init() override;
    void AnimationCallback();
    void close();

    void setScrollData(ValueDict* times);
    void insertIntoArr(double milliseconds, int type);
    std::string getStringByDialog(int index);
    void showTimeline();
    float addText(const std::string& text, float size, float width, float x, float y);
    static bool isShareOffered();

    // Sharing, in "AnniversaryShare.cpp"
    void fbShare(RefObject* sender, unsigned event);
    void getImgUrl();
    void onHttpRequestCompleted(ZVHttpClient* client, ZVHttpResponse* response);

    CCSafeObject<ScrollView> m_scrollView;
    Bound<Node> m_nodeBG;
    Bound<Node> m_scrollNode;
    Bound<CCLabelQJ> m_titleTxt;
    Bound<CCLabelQJ> m_headTxt;
    Bound<Sprite> m_sprSubBg;
    std::vector<Milestone> m_milestones; // the newest first
    std::string m_picName;               // of the milestone that was put into words last
    std::string m_ownName;
    std::string m_atkName;
    std::array<std::string, 4> m_shareTexts; // of the player's own milestones, by their types from 1
    std::string m_lang;
};
