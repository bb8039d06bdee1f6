using Roded.Downloads;

namespace Roded.Workshop;

/// <summary>A folder of files that is kept like a server's.</summary>
public sealed class DownloadsTab : SerializableTab
{
    public override string ContentName => "Downloads";

    public override void Draw() => DebugWindow.Draw();
}
