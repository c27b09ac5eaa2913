package org.tqz.QJ;

import java.io.BufferedReader;
import java.io.IOException;
import java.io.InputStreamReader;
import java.io.OutputStreamWriter;
import java.io.Writer;
import java.net.InetAddress;
import java.net.InetSocketAddress;
import java.net.Socket;
import java.nio.charset.StandardCharsets;
import java.util.Map;
import java.util.function.BiConsumer;
import java.util.function.Consumer;
import server.Json;

/** One connection to the local game server: a JSON object a line, each way. */
final class Connection
{
    private static final int CONNECT_MILLIS = 1000;
    private static final int PATIENCE_MILLIS = 60_000;

    private final Socket socket;
    private final Writer out;
    private int pings;
    private int pongs;
    private boolean ended;

    private Connection(Socket socket) throws IOException
    {
        this.socket = socket;
        out = new OutputStreamWriter(socket.getOutputStream(), StandardCharsets.UTF_8);
    }

    /** Null when nobody listens there, which on the loopback address is known at once. */
    static Connection open(int port, String zone, BiConsumer<Connection, Map<String, Object>> received,
                           Consumer<Connection> lost)
    {
        Socket socket = new Socket();
        try
        {
            socket.connect(new InetSocketAddress(InetAddress.getLoopbackAddress(), port), CONNECT_MILLIS);
            socket.setTcpNoDelay(true);
            Connection connection = new Connection(socket);
            Thread reader = new Thread(() -> connection.read(received, lost), "game server");
            reader.setDaemon(true);
            reader.start();
            connection.send(Map.of("zone", zone));
            return connection;
        }
        catch (IOException | IllegalArgumentException error)
        {
            System.err.println("shell: no connection to port " + port + ": " + error.getMessage());
            closeQuietly(socket);
            return null;
        }
    }

    boolean isOpen()
    {
        return !socket.isClosed();
    }

    void close()
    {
        closeQuietly(socket);
    }

    void send(Map<String, ?> message)
    {
        try
        {
            Json.writeLine(message, out);
        }
        catch (IOException error)
        {
            // The reader hears of it as well and reports the loss.
            close();
        }
    }

    /** True once the server has answered all that was sent before, or the connection is over. */
    synchronized boolean awaitPeer()
    {
        int ping = ++pings;
        send(Map.of("ping", ping));
        long deadline = System.nanoTime() + PATIENCE_MILLIS * 1_000_000L;
        try
        {
            while (!ended && pongs < ping)
            {
                long left = (deadline - System.nanoTime()) / 1_000_000L;
                if (left <= 0)
                {
                    return false;
                }
                wait(left);
            }
            return true;
        }
        catch (InterruptedException stop)
        {
            Thread.currentThread().interrupt();
            return false;
        }
    }

    private synchronized void heardPong()
    {
        ++pongs;
        notifyAll();
    }

    private synchronized void heardEnd()
    {
        ended = true;
        notifyAll();
    }

    private void read(BiConsumer<Connection, Map<String, Object>> received, Consumer<Connection> lost)
    {
        try (BufferedReader in =
                 new BufferedReader(new InputStreamReader(socket.getInputStream(), StandardCharsets.UTF_8)))
        {
            for (String line = in.readLine(); line != null; line = in.readLine())
            {
                Map<String, Object> message = Json.readObject(line);
                if (message.containsKey("pong"))
                {
                    heardPong();
                }
                else
                {
                    received.accept(this, message);
                }
            }
        }
        catch (IOException | IllegalArgumentException error)
        {
            // A closed socket ends up here too; both mean that this connection is over.
        }
        lost.accept(this);
        heardEnd();
    }

    private static void closeQuietly(Socket socket)
    {
        try
        {
            socket.close();
        }
        catch (IOException ignored)
        {
            // It is gone either way.
        }
    }
}
