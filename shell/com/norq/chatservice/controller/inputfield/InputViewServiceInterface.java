package com.norq.chatservice.controller.inputfield;

import org.glintbox.lib.ShellLog;

/** The window's text field, which can float over the game. "shell.chatInput" is what has been typed into it. */
public final class InputViewServiceInterface
{
    private InputViewServiceInterface()
    {
    }

    public static String getChatInputText()
    {
        return System.getProperty("shell.chatInput", "");
    }

    public static void showChatInputView()
    {
        ShellLog.add("showChatInputView");
    }

    public static void hideChatInputView()
    {
        ShellLog.add("hideChatInputView");
    }

    public static void enableChatInputView()
    {
        ShellLog.add("enableChatInputView");
    }

    public static void disableChatInputView()
    {
        ShellLog.add("disableChatInputView");
    }

    public static void setSendButtonText(String text)
    {
        ShellLog.add("setSendButtonText", text);
    }

    public static void setEditTextHintText(String text)
    {
        ShellLog.add("setEditTextHintText", text);
    }
}
