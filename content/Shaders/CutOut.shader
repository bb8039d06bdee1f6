// A picture that another one cuts out.
texture _MainTex white
texture _SrcTex white
blend Alpha
cull None

surface:
vec4 flatColor(vec4 color, vec2 uv, vec2 extra)
{
    vec4 picture = texture(_MainTex, uv) * color;
    picture.a *= texture(_SrcTex, uv).a;
    return picture;
}
