using System.Collections.Generic;
using System.Globalization;
using Engine.Drawing;
using Engine.Motion;
using Engine.Objects;
using ZARQ.Services;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Lets a glint run over a thing once.</summary>
public class RenderGlintBehaviour : WorldObjectBehavior
{
    private const string DuplicatorKey = "RenderGlintBehaviour";

    [Authored]
    private List<Renderer> _sheenRenderers = [];

    [Authored]
    private Material _sheenMaterial;

    [Authored]
    private float _sheenDuration = 1.5f;

    private Material _duplicateSheenMaterial;
    private Tween _sheenTween;

    private string GroupId => DuplicatorKey + InstanceId.ToString(CultureInfo.InvariantCulture);

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        if (Alive(_sheenMaterial))
        {
            _duplicateSheenMaterial = Locator.Get<MaterialDuplicator>()?.DuplicateMaterial(_sheenMaterial, GroupId);
        }
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (!Alive(_duplicateSheenMaterial))
        {
            return;
        }
        _sheenTween?.Kill(complete: true);
        Material[] sheen = [_duplicateSheenMaterial];
        _sheenRenderers.ForEach(renderer => IfAlive(renderer)?.AddMaterials(sheen));
        _duplicateSheenMaterial.SetFloat(HintService.GLINT_SHEEN_RATIO_KEY, 0);
        _sheenTween = _duplicateSheenMaterial.TweenFloat(HintService.GLINT_SHEEN_RATIO_KEY, 1, _sheenDuration)
            .OnCompleted(() => _sheenRenderers.ForEach(renderer => IfAlive(renderer)?.RemoveMaterials(sheen)));
    }

    public override void Dispose()
    {
        _sheenTween?.Kill(complete: true);
        if (Alive(_duplicateSheenMaterial))
        {
            Locator.Get<MaterialDuplicator>()?.DeleteGroupMaterial(GroupId);
            _duplicateSheenMaterial = null;
        }
        base.Dispose();
    }
}
