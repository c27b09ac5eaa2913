package org.tqz.QJ;

import com.smartfoxserver.v2.entities.data.ISFSArray;
import com.smartfoxserver.v2.entities.data.ISFSObject;
import java.util.ArrayList;
import java.util.Collection;
import java.util.List;

public final class ServerArray implements ISFSArray
{
    final List<Object> values = new ArrayList<>();

    @Override
    public void addInt(int value)
    {
        values.add(value);
    }

    @Override
    public void addBool(boolean value)
    {
        values.add(value);
    }

    @Override
    public void addByte(byte value)
    {
        values.add(value);
    }

    @Override
    public void addLong(long value)
    {
        values.add(value);
    }

    @Override
    public void addFloat(float value)
    {
        values.add(value);
    }

    @Override
    public void addUtfString(String value)
    {
        values.add(value);
    }

    @Override
    public void addSFSObject(ISFSObject value)
    {
        values.add(((ServerObject) value).values);
    }

    @Override
    public void addIntArray(Collection<Integer> value)
    {
        values.add(value);
    }

    @Override
    public void addSFSArray(ISFSArray value)
    {
        values.add(((ServerArray) value).values);
    }
}
