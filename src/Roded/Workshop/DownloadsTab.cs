using Roded.Downloads;

namespace Roded.Workshop;

/// <summary>A folder of files that is kept like a server's.</summary>
public sealed class DownloadsTab : ContentTab
{
    public override string ContentName => "Downloads";

    protected override IContentElement CreateContent() => new DrawnContentElement(DebugWindow.Draw);
}
