package com.smartfoxserver.v2.entities.data;

import java.util.Collection;

/** A list on its way to the game server. */
public interface ISFSArray
{
    void addInt(int value);
    void addBool(boolean value);
    void addByte(byte value);
    void addLong(long value);
    void addFloat(float value);
    void addUtfString(String value);
    void addSFSObject(ISFSObject value);
    void addIntArray(Collection<Integer> value);
    void addSFSArray(ISFSArray value);
}
