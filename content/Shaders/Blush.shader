// Clay that gets dots: the blend says how large they are.
like Sculpt
color _Dots #ffffff
float _Blend 0

surface:
void surface(inout Surface s)
{
    likeSurface(s);
    vec2 place = (abs(s.normal.x) > 0.72 ? v_local.zy : v_local.xy) * 1.35;
    place.x += mod(floor(place.y), 2.0) * 0.5;
    float dots = 1.0 - smoothstep(-0.03, 0.03, length(fract(place) - 0.5) - _Blend * 0.36);
    s.color = mix(s.color, _Dots.rgb, dots * step(0.01, _Blend));
}
