using System.Collections.Generic;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Gives things another colour, gently.</summary>
public class TweenToColorBehaviour : WorldObjectBehavior
{
    [Authored]
    protected bool _triggerOnActivate;

    [Authored]
    protected bool _triggerOnDeactivate;

    [Authored]
    protected List<Renderer> _renderersToRecolor = [];

    [Authored]
    protected Color _newColor;

    [Authored]
    protected float _fadeTime = 0.5f;

    /// <summary>Only this one of their materials.</summary>
    [Authored]
    protected Material _materialToApply;

    /// <summary>The name of the colour in the material; its main colour when empty.</summary>
    [Authored]
    protected string _colorKey = "";
}
