using Engine.Objects;
using Roded.Debugging;

namespace ZARQ.WorldObjects;

/// <summary>Adds a word to a world object's data, or removes one.</summary>
public class RuntimeCustomDataBehaviour : WorldObjectBehavior
{
    [Authored]
    protected bool m_SaveToThisWOData = true;

    [Authored]
    protected WorldObjectData m_WODataToSaveTo;

    [Authored]
    protected string m_DataKey = "";

    [Authored]
    protected bool m_SetDataOnTrigger = true;

    [Authored]
    protected string m_DataValue = "";

    [Authored]
    protected bool m_ClearDataOnTrigger;

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        var data = m_SaveToThisWOData || !Alive(m_WODataToSaveTo) ? CurrentWorldObject?.WorldObjectData : m_WODataToSaveTo;
        if (!Alive(data))
        {
            Devorni.LogError("WorldObjectData is null in RuntimeCustomDataBehaviour, this needs a valid WorldObjectData to save to!", this);
        }
        else if (m_SetDataOnTrigger)
        {
            data.SetCustomData(m_DataKey, m_DataValue);
        }
        else if (m_ClearDataOnTrigger)
        {
            data.RemoveCustomData(m_DataKey);
        }
    }
}
