using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Leaves a word in a world object's data, or takes one out.</summary>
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
}
