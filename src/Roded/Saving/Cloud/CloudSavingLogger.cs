using Roded.Debugging;

namespace Roded.Saving.Cloud;

/// <summary>Tells the log what <see cref="CloudSaving"/> does, in detail, when its configuration asks for that.</summary>
public sealed class CloudSavingLogger(string devorniTag = "CloudSaving")
{
    public bool DisplayLogs { get; set; }

    public void Log(string message)
    {
        if (DisplayLogs)
        {
            Devorni.Log(devorniTag, message);
        }
    }
}
