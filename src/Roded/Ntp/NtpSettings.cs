using Engine.Objects;
using Roded.Initialization;

namespace Roded.Ntp;

/// <summary>Which server is asked for the time.</summary>
public sealed class NtpSettings : ModuleSettings
{
    [Authored]
    private string _host = "pool.ntp.org";

    [Authored]
    private int _port = 123;

    public string Host => _host;

    public int Port => _port;
}
