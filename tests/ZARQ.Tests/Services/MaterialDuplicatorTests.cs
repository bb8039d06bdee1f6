using Engine.Drawing;
using ZARQ.Services;

namespace ZARQ.Tests.Services;

public sealed class MaterialDuplicatorTests : GameTest
{
    private readonly MaterialDuplicator _duplicator = new();
    private readonly Material _red = new(null) { Name = "Red" };
    private readonly Material _blue = new(null) { Name = "Blue" };

    [Fact]
    public void Renderers_that_looked_alike_share_a_copy_until_the_last_gives_it_back()
    {
        var (first, second) = (MakeRenderer(), MakeRenderer());
        _duplicator.DuplicateRendererMaterials(first);
        _duplicator.DuplicateRendererMaterials(second);
        var copy = first.SharedMaterials[0];
        Assert.NotSame(_red, copy);
        Assert.Same(copy, second.SharedMaterials[0]);
        Assert.Same(_red, _duplicator.GetOriginalMaterial(copy));

        _duplicator.RevertRenderer(first);
        Assert.Same(_red, first.SharedMaterials[0]);
        Assert.True(Alive(copy));
        _duplicator.RevertRenderer(second);
        Frames(1);
        Assert.False(Alive(copy));
        Assert.Same(_red, _duplicator.GetDuplicatedMaterial(_red));
    }

    [Fact]
    public void A_group_has_one_copy_of_what_it_asked_for_first()
    {
        var copy = _duplicator.DuplicateMaterial(_red, "7");
        Assert.Same(copy, _duplicator.DuplicateMaterial(_blue, "7"));
        Assert.Same(_red, _duplicator.GetOriginalMaterial("7"));
        Assert.Same(copy, _duplicator.GetOriginalMaterial(copy));
        _duplicator.DeleteGroupMaterial("7");
        Assert.Null(_duplicator.GetOriginalMaterial("7"));
    }

    [Fact]
    public void Whoever_has_only_the_copy_of_a_group_can_delete_it_too()
    {
        var copy = _duplicator.DuplicateMaterial(_red, "9");
        _duplicator.DeleteMaterial(copy);
        Frames(1);
        Assert.False(Alive(copy));
        Assert.True(Alive(_duplicator.DuplicateMaterial(_red, "9")));
    }

    [Fact]
    public void A_copy_of_a_copy_is_the_copy()
    {
        var renderer = MakeRenderer();
        _duplicator.DuplicateRendererMaterials(renderer);
        var copy = renderer.SharedMaterials[0];
        _duplicator.DuplicateRendererMaterials(renderer);
        Assert.Same(copy, renderer.SharedMaterials[0]);
        Assert.Single(Complaints);
    }

    private MeshRenderer MakeRenderer()
    {
        var renderer = Make<MeshRenderer>();
        renderer.SharedMaterials.Add(_red);
        return renderer;
    }
}
