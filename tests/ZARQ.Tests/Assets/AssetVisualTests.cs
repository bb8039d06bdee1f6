using System.Linq;
using Engine.Assets;
using Engine.Objects;
using Engine.Physics;
using ZARQ.Assets;

namespace ZARQ.Tests.Assets;

public sealed class AssetVisualTests : GameTest
{
    [Fact]
    public void Parts_are_found_by_name_and_kind()
    {
        Write("Cart.template.json", """
            { "components": ["AssetVisual"], "children": [
                { "name": "Wheel", "components": ["SphereCollider"] },
                { "name": "Axle", "active": false, "components": ["SphereCollider", "BoxCollider"] }] }
            """);
        var cart = Instantiate(Resources.Load<SceneObject>("Cart")).GetComponent<AssetVisual>();
        var wheel = cart.GetAsset<SphereCollider>("Wheel");
        Assert.Equal("Wheel", wheel.SceneObject.Name);
        Assert.Equal("Axle", cart.GetFirstAsset<SphereCollider>().SceneObject.Name);
        Assert.Equal((2, 3, 0), (cart.GetAllAssetsOfType<SphereCollider>().Count, cart.GetAllAssetsOfBaseType<Collider>().Count, cart.GetAllAssetsOfType<Collider>().Count));

        DestroyNow(cart.GetFirstAsset<SphereCollider>());
        Assert.Null(cart.GetFirstAsset<SphereCollider>());
        Assert.Equal([wheel], cart.GetAllAssetsOfType<SphereCollider>());
        Assert.True(cart.HasAssetsOfType<SphereCollider>());
    }

    [Theory]
    [InlineData("Props/Tree.large.asset", "Tree")]
    [InlineData("Tree", "Tree")]
    [InlineData("Props/", "")]
    public void A_link_knows_the_name_of_its_asset(string path, string name) => Assert.Equal(name, new AssetLink(path, "").AssetName);

    [Fact]
    public void A_track_goes_on_by_its_odds()
    {
        Write("Track.template.json", """
            { "components": [{ "type": "DynamicTrackAddressableSelector", "m_SpawnableSegments": [
                { "m_Type": "Incline", "m_NextSegmentSelectionOdds": [{ "m_Type": "Flat", "m_SelectionOdds": 1 }], "_assetReferences": ["Up"] },
                { "m_Type": "Flat", "m_NextSegmentSelectionOdds": [{ "m_Type": "Flat", "m_SelectionOdds": 0 }, { "m_Type": "Incline", "m_SelectionOdds": 3 }], "_assetReferences": ["Even"] }] }] }
            """);
        var track = Instantiate(Resources.Load<SceneObject>("Track")).GetComponent<DynamicTrackAddressableSelector>();
        string Next(int count) => string.Join(' ', Enumerable.Range(0, count).Select(_ => track.GetAssetReference().Key));
        Assert.Equal("Up Up Even Up Even", Next(5));
        track.ResetSelector();
        Assert.Equal("Up Up Even", Next(3));
    }
}
