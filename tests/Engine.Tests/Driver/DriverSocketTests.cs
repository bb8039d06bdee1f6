using System.IO;
using System.Net.Sockets;
using System.Threading.Tasks;
using Engine.Device;
using Engine.Driver;

namespace Engine.Tests.Driver;

public sealed class DriverSocketTests : EngineTest
{
    private readonly string _path = Path.Combine(Path.GetTempPath(), Path.GetRandomFileName());

    [Fact]
    public async Task A_socket_left_over_by_a_game_that_was_killed_serves_the_next_one()
    {
        File.Create(_path).Dispose();
        using var answer = new StringWriter();
        var caller = Task.Run(() => DriverSocket.Tell(_path, ["quit"], answer));
        DriverSocket.Serve(new DriverSession(), _path);
        Assert.True(await caller, answer.ToString());
        Assert.False(File.Exists(_path));
    }

    [Fact]
    public void A_game_that_is_steered_there_already_keeps_its_socket()
    {
        using (var other = Open())
        {
            Assert.Throws<DeviceException>(() => DriverSocket.Serve(new DriverSession(), _path));
            Assert.True(other.Accept().Connected);
        }
        File.Delete(_path);
        Assert.Throws<DeviceException>(() => DriverSocket.Serve(new DriverSession(), Path.Combine(_path, "in", "no", "folder")));
    }

    private Socket Open()
    {
        var socket = new Socket(AddressFamily.Unix, SocketType.Stream, ProtocolType.Unspecified);
        socket.Bind(new UnixDomainSocketEndPoint(_path));
        socket.Listen();
        return socket;
    }
}
