#pragma once

#include "engine/input/TouchDelegate.h"
#include "view/popup/settings/ModeratorPanel.h"
#include "view/popup/settings/PictureChoiceCell.h"

#include <string>

class CCLabelQJ;
class NineSprite;
class ScrollView;
class ValueArray;

/** Of a language that moderators speak: its flag's picture for type 0, its own name for type 1. */
std::string getStringByType(const std::string& code, int type);
/** The code of the language in which the player writes to moderators. */
std::string chosenModeratorLanguage();

/** The languages that the server offers. */
class MODLanguageView2 : public ModeratorPanel
{
public:
    /** Dictionaries with "lang". */
    static MODLanguageView2* create(ValueArray* languages);
    MODLanguageView2();
    ~MODLanguageView2() override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(ValueArray* languages);
    void addText(const ValueArray& languages);

    CCSafeObject<ScrollView> m_scrollView;
    Bound<Node> m_container;
    Bound<CCLabelQJ> m_subTitle;
    Bound<NineSprite> m_upSpr;
    Bound<NineSprite> m_libBg;
};

class MODLanguageViewCell : public PictureChoiceCell
{
public:
    /** A notice with the code of the language that the player has chosen. */
    static constexpr const char* chosen = "changeFlagIcon";

    static MODLanguageViewCell* create(const std::string& code);
    void setData(const std::string& code);
    void touchEvent();

private:
    bool init(const std::string& code);
    void onTap() override { touchEvent(); }

    std::string m_code;
};

/** The languages that the game knows by itself. */
class MODLanguageView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static MODLanguageView* create();
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;

private:
    bool init() override;
    void setData();

    Bound<CCLabelQJ> m_translationTitle;
    Bound<CCLabelQJ> m_translationDes;
    Bound<NineSprite> m_listBG;
    Bound<Node> m_listNode;
    Bound<Node> m_totalNode;
};
