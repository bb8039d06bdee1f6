/*
 * Finds the encrypted save of an earlier version and moves its values into a signed file. The new
 * file is written and read back before the old one is deleted, and a failure is only reported, so
 * loading goes on.
 */
using System;
using System.Linq;
using Roded.Debugging;
using Roded.Saving.Analytics;
using Roded.Saving.Android;
using Roded.Saving.FileStorage;

namespace Roded.Saving;

/// <summary>Takes over what earlier versions of the game saved.</summary>
public sealed partial class SaveManager
{
    /// <summary>Null when there is none.</summary>
    private static EncryptedSaveFile LoadEncryptedSaveFile()
    {
        var file = new EncryptedSaveFile(SaveFolder, EncryptedSaveFileName);
        return AndroidFileStorage.FileExists(file.FilePath) ? file : null;
    }

    // The old file goes only when the new one was read again and lacks nothing.
    private static void AttemptFileFormatUpgrade(EncryptedSaveFile source, SignedSaveFile destination)
    {
        try
        {
            source.Load();
            var data = source.CopyData();
            destination.SetSignedData(data);
            // Throws when the disk refuses, which skips the deletion below and keeps the old file
            // for another try.
            destination.Save();
            destination.Load();
            if (data.Keys.Cast<string>().All(destination.ContainsKey))
            {
                Devorni.Log(Tag, "Took over the save of an earlier version.");
                SaveManagerTelemetry.LogEvent(SignedSaveFileDebugTag, SavingTelemetryEventType.ModuleUpdateSuccess);
                source.Delete();
                return;
            }
        }
        catch (Exception exception)
        {
            SaveManagerTelemetry.LogException(SignedSaveFileDebugTag, SavingTelemetryEventType.ModuleUpdateFailure, exception);
        }
        // Reached after an exception and also when a key is missing. An exception therefore queues
        // two failure events, the first with the details.
        SaveManagerTelemetry.LogEvent(SignedSaveFileDebugTag, SavingTelemetryEventType.ModuleUpdateFailure);
    }
}
