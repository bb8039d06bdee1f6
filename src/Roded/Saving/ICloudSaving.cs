using System;

namespace Roded.Saving.Cloud;

/// <summary>Hears of every value that is saved, to keep chosen ones elsewhere too.</summary>
public interface ICloudSaving
{
    /// <summary>The values of the player's other machines are here. Who listens after that is told at once.</summary>
    event Action ReadComplete;

    void Save(string key, object value, bool isEncrypted);

    /// <summary>Says whether the account server knows the player.</summary>
    void ValidateUser(Action<bool> onComplete);
}
