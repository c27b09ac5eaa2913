package com.smartfoxserver.v2.entities.data;

import java.util.Collection;

/** A dictionary on its way to the game server. */
public interface ISFSObject
{
    void putInt(String key, int value);
    void putBool(String key, boolean value);
    void putByte(String key, byte value);
    void putLong(String key, long value);
    void putFloat(String key, float value);
    void putUtfString(String key, String value);
    void putSFSObject(String key, ISFSObject value);
    void putIntArray(String key, Collection<Integer> value);
    void putSFSArray(String key, ISFSArray value);
}
