// Clay that the baker has iced: sugar lies on whatever looks up, thick at its edge, and runs down a little where it has been too much.
like Sculpt
color _Icing #fff9f2
// What else is sugar all through has red stripes: so many to a metre.
float _Stripes 0

surface:
float iced(vec3 p, vec3 n)
{
    float along = p.x * 2.3 + p.z * 2.1;
    float runs = sin(along * 1.9 + sin(along * 0.7) * 2.0) * 0.5 + sin(along * 4.3) * 0.25;
    return n.y - 0.3 + runs * 0.42;
}
void surface(inout Surface s)
{
    float turn = fract((v_local.y + v_local.x * 0.8) * _Stripes);
    s.color = mix(s.color, mix(vec3(1.0, 0.97, 0.94), vec3(0.9, 0.2, 0.3), smoothstep(0.47, 0.53, turn) * (1.0 - smoothstep(0.97, 1.0, turn))) * _Color.rgb * _Brightness, step(0.01, _Stripes) * (1.0 - v_uv0.y));
    likeSurface(s);
    float thick = iced(v_world, normalize(s.normal));
    float blur = max(fwidth(thick), 0.02);
    float icing = smoothstep(-blur, blur, thick);
    s.color = mix(s.color * (1.0 - 0.22 * smoothstep(-0.16, 0.0, thick)), _Icing.rgb * mix(0.9, 1.0, smoothstep(0.0, 0.2, thick)), icing);
    s.sheen = mix(s.sheen, 0.5, icing);
    s.rim = mix(s.rim, 0.45, icing);
    s.glow *= 1.0 - icing;
}
