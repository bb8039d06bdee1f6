using System.Collections;
using Engine.Objects;
using Roded.Extensions;

namespace ZARQ.WorldObjects;

/// <summary>Saves that a thing has been used up.</summary>
public class ConsumableController : WorldObjectBaseController, ISerializable
{
    public const string SAVE_KEY = "Consumed";

    /// <summary>How a used-up thing comes back after loading; without one it stays away.</summary>
    [Authored]
    protected WorldObjectState m_ConsumedInitialState;

    private bool m_IsConsumed;

    public void SetToConsumed() => SetConsumed(true);

    public void ResetConsumed() => SetConsumed(false);

    public virtual Hashtable Serialize() => new() { [SAVE_KEY] = m_IsConsumed };

    public virtual void Deserialize(Hashtable data)
    {
        m_IsConsumed = data.GetValue(SAVE_KEY, m_IsConsumed);
        if (!m_IsConsumed || !data.ContainsKey(SAVE_KEY))
        {
            return;
        }
        IfAlive(WorldObject.WorldObjectData)?.SetActivityCompleted(true);
        if (Alive(m_ConsumedInitialState))
        {
            WorldObject.SetInitialState(m_ConsumedInitialState);
        }
        else
        {
            WorldObject.SetObjectActive(false);
        }
    }

    private void SetConsumed(bool isConsumed)
    {
        m_IsConsumed = isConsumed;
        IfAlive(WorldObject.WorldObjectData)?.SetActivityCompleted(isConsumed);
        WorldObject.SaveState(removeDataOverride: true);
    }
}
