using System;
using System.Collections.Generic;
using Engine.Objects;
using Roded.Types;

namespace ZARQ.WorldObjects;

/// <summary>How an editor shows a world object to designers. The running game drops it.</summary>
public class DesignData : SceneComponent
{
    [Authored]
    protected bool _keepAtRuntime;

    [Authored]
    protected bool _showAdvancedFields;

    [Authored]
    protected DesignWorldObjectData _worldObjectDesignData;

    [Authored]
    protected int _tabIndex = 1;

    public bool ShowAdvancedFields
    {
        get => _showAdvancedFields;
        set => _showAdvancedFields = value;
    }

    public int TabIndex
    {
        get => _tabIndex;
        set => _tabIndex = value;
    }

    protected override void OnCreated() => Destroy(this);
}

[Serializable]
public class DesignEditorData
{
    public bool ShowInInspector;
    public bool HasEditable;
}

[Serializable]
public class DesignWorldObjectData : DesignEditorData
{
    public bool ShowBehaviours;
    public bool ShowControllers;
    public List<ControllerDesignDataPair> ControllerDesignData = [];
    public List<StateDesignDataPair> StateDesignData = [];
}

[Serializable]
public class DesignStateData : DesignEditorData
{
    public List<BehaviourDesignDataPair> BehaviourDesignData = [];
}

[Serializable]
public class DesignEditableData : DesignEditorData
{
    public string Guid = System.Guid.NewGuid().ToString();
    public List<DesignPropertyDataPair> DesignPropertyData = [];
}

[Serializable]
public class DesignPropertyData
{
    public bool ShowInInspector = true;
    public string ToolTip = "";
}

/// <summary>A field for designers.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class DesignPropertyAttribute(bool advancedField = false) : Attribute
{
    public bool AdvancedField { get; } = advancedField;
}

[Serializable]
public class WorldObjectDesignDataPair : SerializableKeyValuePair<WorldObject, DesignWorldObjectData>;

[Serializable]
public class ControllerDesignDataPair : SerializableKeyValuePair<WorldObjectBaseController, DesignEditableData>;

[Serializable]
public class StateDesignDataPair : SerializableKeyValuePair<WorldObjectState, DesignStateData>;

[Serializable]
public class BehaviourDesignDataPair : SerializableKeyValuePair<WorldObjectBehavior, DesignEditableData>;

[Serializable]
public class DesignPropertyDataPair : SerializableKeyValuePair<string, DesignPropertyData>;
