package org.tqz.QJ;

import com.smartfoxserver.v2.entities.data.ISFSArray;
import com.smartfoxserver.v2.entities.data.ISFSObject;
import java.util.ArrayList;
import java.util.Collection;
import java.util.List;
import java.util.Map;
import org.glintbox.ext.Native;
import org.glintbox.lib.GlintboxHelper;
import org.glintbox.lib.ShellLog;

/**
 * The game-server client. Whatever address the game asks for, it talks to the local game server whose port stands
 * in "shell.gamePort". Everything that it hears goes to the game on the GL thread.
 */
public final class Net
{
    /** Changes only on the GL thread, where connect and disconnect are called. */
    private static volatile Connection connection;
    private static boolean asked;

    private Net()
    {
    }

    public static boolean isConnected()
    {
        return connection != null && connection.isOpen();
    }

    public static boolean isNetWorkOK()
    {
        return !Boolean.getBoolean("shell.offline");
    }

    public static void connect(String host, int port, String zone)
    {
        ShellLog.add("connect", host, port, zone);
        drop();
        if (!isNetWorkOK())
        {
            return;
        }
        connection = Connection.open(Integer.getInteger("shell.gamePort", 0), zone, Net::received, Net::lost);
        asked = connection != null; // the server has to learn of it before it can push anything
        if (connection != null)
        {
            GlintboxHelper.runOnGLThread(() -> {
                nativeConnectMode("socket");
                Native.nativePostNotification("NConnected");
            });
        }
    }

    public static void disconnect()
    {
        ShellLog.add("disconnect");
        if (drop())
        {
            postLost();
        }
    }

    private static boolean drop()
    {
        Connection old = connection;
        connection = null;
        if (old != null)
        {
            old.awaitPeer(); // what was said here comes before whatever the next connection says
            old.close();
        }
        return old != null;
    }

    public static void login(ISFSObject parameters, String user, String password)
    {
        write("login", parameters);
    }

    public static void logout()
    {
        write("logout", getSFSObject());
    }

    public static void send(String key, ISFSObject parameters)
    {
        write(key, parameters);
    }

    private static void write(String key, ISFSObject parameters)
    {
        if (isConnected())
        {
            asked = true;
            connection.send(Map.of("cmd", key, "params", ((ServerObject) parameters).values));
        }
    }

    /** Whether anything was sent that nobody has waited for. */
    public static boolean hasAsked()
    {
        return asked;
    }

    /**
     * Waits until the server has worked through everything sent so far; what it answered then lies in the GL
     * thread's queue. False when it does not within a minute.
     */
    public static boolean awaitServer()
    {
        asked = false;
        return connection == null || connection.awaitPeer();
    }

    public static ISFSObject getSFSObject()
    {
        return new ServerObject();
    }

    public static ISFSArray getSFSArray()
    {
        return new ServerArray();
    }

    public static Collection<Integer> getIntArray()
    {
        return new ArrayList<>();
    }

    public static void addToIntArray(Collection<Integer> collection, int value)
    {
        collection.add(value);
    }

    // From the connection's reader thread

    private static void received(Connection from, Map<String, Object> message)
    {
        GlintboxHelper.runOnGLThread(() -> {
            if (from != connection)
            {
                return;
            }
            if (message.containsKey("kick"))
            {
                Native.nativePostNotification("LoginKick");
            }
            else
            {
                nativeOnResponse(dictionary(message));
            }
        });
    }

    private static void lost(Connection from)
    {
        GlintboxHelper.runOnGLThread(() -> {
            if (from == connection)
            {
                connection = null;
                Native.nativePostNotification("NConnectionLost");
            }
        });
    }

    private static void postLost()
    {
        GlintboxHelper.runOnGLThread(() -> Native.nativePostNotification("NConnectionLost"));
    }

    // Each handle goes to exactly one parent, which takes over its reference.

    private static long dictionary(Map<?, ?> values)
    {
        long handle = nativeCCDictionary();
        values.forEach((key, value) -> {
            if (isContainer(value))
            {
                nativeAddCCObjectToCCDictionary(handle, key.toString(), container(value));
            }
            else if (value != null)
            {
                nativeAddStringToCCDictionary(handle, key.toString(), value.toString());
            }
        });
        return handle;
    }

    private static long array(List<?> values)
    {
        long handle = nativeCCArray();
        for (Object value : values)
        {
            if (isContainer(value))
            {
                nativeAddCCObjectToCCArray(handle, container(value));
            }
            else
            {
                nativeAddStringToCCArray(handle, value == null ? "" : value.toString());
            }
        }
        return handle;
    }

    private static boolean isContainer(Object value)
    {
        return value instanceof Map || value instanceof List;
    }

    private static long container(Object value)
    {
        return value instanceof Map<?, ?> map ? dictionary(map) : array((List<?>) value);
    }

    public static native long nativeCCDictionary();
    public static native long nativeCCArray();
    public static native void nativeAddStringToCCDictionary(long dictionary, String key, String value);
    public static native void nativeAddCCObjectToCCDictionary(long dictionary, String key, long object);
    public static native void nativeAddStringToCCArray(long array, String value);
    public static native void nativeAddCCObjectToCCArray(long array, long object);
    public static native void nativeOnResponse(long dictionary);
    public static native void nativeConnectMode(String mode);
}
