// Clay that shows only between two heights of the world: what a gauge is filled with.
like Clay
float _ClipMin -100000
float _ClipMax 100000
cull None

surface:
void surface(inout Surface s)
{
    if (v_world.y < _ClipMin || v_world.y > _ClipMax) discard;
    likeSurface(s);
}
