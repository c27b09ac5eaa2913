package com.norq.chatservice.model;

/** A text of the game's that the window shows. */
public class LanguageItem
{
    public String key;
    public String langValue;
}
