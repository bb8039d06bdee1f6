using System.Collections;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Remembers that a thing has been used up.</summary>
public class ConsumableController : WorldObjectBaseController, ISerializable
{
    public const string SAVE_KEY = "Consumed";

    /// <summary>How a used-up thing comes back after loading; without one it stays away.</summary>
    [Authored]
    protected WorldObjectState m_ConsumedInitialState;

    public void SetToConsumed()
    {
    }

    public void ResetConsumed()
    {
    }

    public virtual Hashtable Serialize() => null;

    public virtual void Deserialize(Hashtable data)
    {
    }
}
