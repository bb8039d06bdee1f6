// Clay that the player dresses in two colours: the mask is red where the first goes and green where the second does.
like Clay
texture _ColourMask black
color _CustomColour1 #ffffff
color _CustomColour2 #ffffff

surface:
void surface(inout Surface s)
{
    likeSurface(s);
    vec2 mask = texture(_ColourMask, v_uv0.xy * _ColourMask_ST.xy + _ColourMask_ST.zw).rg;
    s.color *= mix(mix(vec3(1.0), _CustomColour1.rgb, mask.r), _CustomColour2.rgb, mask.g);
}
