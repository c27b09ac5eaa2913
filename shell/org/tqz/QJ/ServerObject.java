package org.tqz.QJ;

import com.smartfoxserver.v2.entities.data.ISFSArray;
import com.smartfoxserver.v2.entities.data.ISFSObject;
import java.util.Collection;
import java.util.LinkedHashMap;
import java.util.Map;

/** Keeps the order in which the core puts its values. */
public final class ServerObject implements ISFSObject
{
    final Map<String, Object> values = new LinkedHashMap<>();

    @Override
    public void putInt(String key, int value)
    {
        values.put(key, value);
    }

    @Override
    public void putBool(String key, boolean value)
    {
        values.put(key, value);
    }

    @Override
    public void putByte(String key, byte value)
    {
        values.put(key, value);
    }

    @Override
    public void putLong(String key, long value)
    {
        values.put(key, value);
    }

    @Override
    public void putFloat(String key, float value)
    {
        values.put(key, value);
    }

    @Override
    public void putUtfString(String key, String value)
    {
        values.put(key, value);
    }

    @Override
    public void putSFSObject(String key, ISFSObject value)
    {
        values.put(key, ((ServerObject) value).values);
    }

    @Override
    public void putIntArray(String key, Collection<Integer> value)
    {
        values.put(key, value);
    }

    @Override
    public void putSFSArray(String key, ISFSArray value)
    {
        values.put(key, ((ServerArray) value).values);
    }
}
