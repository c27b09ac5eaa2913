package server;

import com.sun.net.httpserver.HttpExchange;
import com.sun.net.httpserver.HttpServer;
import java.io.IOException;
import java.net.InetAddress;
import java.net.InetSocketAddress;
import java.nio.charset.StandardCharsets;
import java.nio.file.Files;
import java.nio.file.Path;
import java.util.concurrent.ExecutorService;
import java.util.concurrent.Executors;

/**
 * The local web server: server list, probe, gateway, head pictures and downloads, all files below "www".
 *
 * A script of the real servers ("/gameservice/getserverlist.php") is a JSON file with placeholders of the same name
 * ("getserverlist.json"), for a server in a special mode "getserverlist@MODE.json". A download
 * ("/gameservice/getfile?luaVersion=NAME") is the file "gameservice/getfile/NAME". It also serves as a proxy, so
 * that requests for any host and port end here.
 */
public final class WebServer implements AutoCloseable
{
    private final ServerState state;
    private final HttpServer server;
    private final ExecutorService workers = Executors.newCachedThreadPool(work -> {
        Thread thread = new Thread(work, "web server");
        thread.setDaemon(true);
        return thread;
    });

    public WebServer(ServerState state) throws IOException
    {
        this.state = state;
        server = HttpServer.create(new InetSocketAddress(InetAddress.getLoopbackAddress(), 0), 0);
        server.createContext("/", this::handle);
        server.setExecutor(workers);
        server.start();
    }

    public int getPort()
    {
        return server.getAddress().getPort();
    }

    @Override
    public void close()
    {
        server.stop(0);
        workers.shutdown();
    }

    private void handle(HttpExchange exchange) throws IOException
    {
        try (exchange)
        {
            exchange.getRequestBody().readAllBytes();
            byte[] body = null;
            try
            {
                body = find(exchange.getRequestURI().getPath(), exchange.getRequestURI().getQuery());
            }
            catch (IOException | IllegalArgumentException error)
            {
                System.err.println("web server: " + exchange.getRequestURI() + ": " + error);
            }
            if (body == null)
            {
                exchange.sendResponseHeaders(404, -1);
                return;
            }
            exchange.sendResponseHeaders(200, body.length == 0 ? -1 : body.length);
            exchange.getResponseBody().write(body);
        }
    }

    private byte[] find(String path, String query) throws IOException
    {
        if (path.endsWith(".php"))
        {
            String name = path.substring(0, path.length() - ".php".length());
            Path special = resolve(name + "@" + state.getMode() + ".json");
            Path file = Files.exists(special) ? special : resolve(name + ".json");
            Object answer = Template.fill(Json.read(Files.readString(file)), this::value);
            return Json.write(answer).getBytes(StandardCharsets.UTF_8);
        }
        if (path.endsWith("/getfile") && query != null)
        {
            path += "/" + query.substring(query.indexOf('=') + 1);
        }
        Path file = resolve(path);
        return Files.isRegularFile(file) ? Files.readAllBytes(file) : null;
    }

    private Object value(String name)
    {
        Object value = state.value(name);
        return value == null ? "" : value;
    }

    private Path resolve(String path) throws IOException
    {
        Path root = state.getFolder().resolve("www").toAbsolutePath().normalize();
        Path file = root.resolve(path.replaceFirst("^/+", "")).normalize();
        if (!file.startsWith(root))
        {
            throw new IOException("outside the served folder");
        }
        return file;
    }
}
