using System.Collections.Generic;
using Engine.Objects;
using ZARQ.EditorTools;

namespace ZARQ.WorldObjects;

/// <summary>One step of an activity that many things take part in.</summary>
public class ProgressionBehaviour : WorldObjectBehavior, IValidator
{
    [Authored]
    protected bool _triggerOnActivate;

    [Authored]
    protected bool _triggerOnDeactivate;

    [Authored]
    protected WorldObjectProgressionController _progressionController;

    /// <summary>Counts from the beginning instead.</summary>
    [Authored]
    protected bool _restartProgression;

    [Authored]
    protected int _progressionValue;

    [Authored]
    protected string _voOnProgressionStep = "NONE";

    [Authored]
    protected WorldObjectBehavior _behaviourTriggerOnStep;

    public virtual void Validate(bool verbose)
    {
    }

    public virtual object GetValue(string key) => null;

    public virtual List<VOData> GetVODataList() => null;
}
