#pragma once

#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/settings/SettingsListView.h"

#include <vector>

class CCLabelQJ;
class Sprite;

/** The switches of sound, music and what else the player turns on and off. */
class InnerSettingView : public SettingsListView
{
public:
    static InnerSettingView* create();

private:
    bool init() override;

    std::vector<int> m_rows; // their kinds
};

/** A row with one switch, or with those of sounds and music. */
class InnerCell : public TableViewCell, public LayoutOwner, public TouchDelegate
{
public:
    enum Kind
    {
        sound = 0,
        taskTips = 1,
        autoDownload = 3,
        colorblind = 4
    };

    static InnerCell* create(int kind);
    void setData(int kind);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    void showTruth(RefObject* result);

    /** What is turned on and off, and the hints that say so: a text id or the text itself. */
    struct Setting
    {
        bool (*isOn)();
        void (*turn)(bool on); // null for what the server keeps
        const char* onHint;
        const char* offHint;
    };
    struct Row
    {
        int kind;
        const char* title;
        const char* description;
        Setting settings[2]; // the second one only for music
    };
    struct Switch
    {
        Bound<Sprite> track;
        Bound<Sprite> knob;
        Bound<Sprite> onPicture;
        Bound<Sprite> offPicture;
        bool isOn = false;
    };
    static const Row rows[];

    bool init(int kind);
    void refreshView();
    static void draw(const Switch& shown);
    Switch& switchAt(int place) { return m_row->kind == sound ? m_switches[place] : m_single; }

    const Row* m_row = nullptr;
    int m_pressed = 0;
    Switch m_switches[2];
    Switch m_single;
    Bound<CCLabelQJ> m_TitleText;
    Bound<CCLabelQJ> m_2desText;
    Bound<Node> m_nodeType1;
    Bound<Node> m_nodeType2;
};
