using System;

namespace Roded.Saving.Cloud;

/// <summary>Hears of every value that is saved, to keep chosen ones elsewhere too.</summary>
public interface ICloudSaving
{
    /// <summary>Raised when the values of the player's other machines have been read. Those who subscribe after that are called at once.</summary>
    event Action ReadComplete;

    void Save(string key, object value, bool isEncrypted);

    /// <summary>Says whether the account server knows the player.</summary>
    void ValidateUser(Action<bool> onComplete);
}
