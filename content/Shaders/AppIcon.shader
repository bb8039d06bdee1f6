// The icon of another game, cut out by a mask.
like Sprite
texture _SrcTex white

surface:
void surface(inout Surface s)
{
    likeSurface(s);
    s.alpha *= texture(_SrcTex, v_uv0.xy).a;
}
