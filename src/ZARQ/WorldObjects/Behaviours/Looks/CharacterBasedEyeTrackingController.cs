using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Services;

namespace ZARQ.WorldObjects;

/// <summary>Lets the eyes of its object look after the pup, wherever that is in the picture.</summary>
public class CharacterBasedEyeTrackingController : WorldObjectBaseController
{
    [Authored]
    private SkinnedRenderer _skinnedMeshRenderer;

    /// <summary>Where the eyes look with each shape of the face, in the picture.</summary>
    [Authored]
    private List<Vector2> _blendShapeDirections = [];

    /// <summary>The largest weight of an eye's blend shape, in percent.</summary>
    [Authored]
    private float _maxBlendValue = 50;

    /// <summary>The thing looks at us, so its left is our right.</summary>
    [Authored]
    private bool _invertXAxis = true;

    private bool _trackingEnabled;

    public void EnableTracking(bool enable)
    {
        _trackingEnabled = enable;
        if (!enable)
        {
            Look(Vector2.Zero);
        }
    }

    public override void LateUpdateController(float deltaTime)
    {
        base.LateUpdateController(deltaTime);
        if (!_trackingEnabled || !Alive(_skinnedMeshRenderer) || Locator.Get<SandboxCameraService>()?.MainCamera is not { } camera || Locator.Get<CharacterService>()?.CurrentCharacter is not { } pup)
        {
            return;
        }
        var way = ((Vector2)(camera.WorldToScreen(pup.Transform.Position) - camera.WorldToScreen(_skinnedMeshRenderer.Transform.Position))).Normalized;
        Look(_invertXAxis ? new Vector2(-way.X, way.Y) : way);
    }

    private void Look(Vector2 way)
    {
        for (var i = 0; i < _blendShapeDirections.Count && Alive(_skinnedMeshRenderer); i++)
        {
            _skinnedMeshRenderer.SetBlendShape(i, MathF.Max(_maxBlendValue * Vector2.Dot(way, _blendShapeDirections[i]), 0) / 100);
        }
    }
}
