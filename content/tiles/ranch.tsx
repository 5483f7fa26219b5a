<?xml version="1.0" encoding="UTF-8"?>
<tileset version="1.8" tiledversion="1.8.2" name="ranch" tilewidth="16" tileheight="16" tilecount="1664" columns="16">
 <properties>
  <property name="light" type="color" value="#888270"/>
  <property name="shadows" type="float" value="0.55"/>
  <property name="light story 125-126" type="color" value="#84828a"/>
  <property name="light story 99-115/134-142" type="color" value="#8c7458"/>
  <property name="light story 57-80/116-124" type="color" value="#3a4c78"/>
  <property name="light story 55-56, flag 301 1, flag 302 1, flag 303 1, flag 304 1, flag 305 0" type="color" value="#8c7458"/>
  <property name="light story 55-56, flag 305 1" type="color" value="#3a4c78"/>
  <property name="shadows story 125-126" type="float" value="0.8"/>
  <property name="shadows story 99-115/134-142" type="float" value="0.95"/>
  <property name="shadows story 57-80/116-124" type="float" value="0"/>
  <property name="shadows story 55-56, flag 301 1, flag 302 1, flag 303 1, flag 304 1, flag 305 0" type="float" value="0.95"/>
  <property name="shadows story 55-56, flag 305 1" type="float" value="0"/>
  <property name="natural" type="bool" value="true"/>
  <property name="air" value="clouds pollen meadow leaves"/>
  <property name="wind" type="float" value="1"/>
 </properties>
 <image source="../../made/tiles/ranch.png" width="256" height="1664"/>
 <tile id="401"><animation><frame tileid="401" duration="900"/><frame tileid="1088" duration="500"/></animation></tile>
 <tile id="486"><animation><frame tileid="486" duration="2100"/><frame tileid="1089" duration="500"/></animation></tile>
 <tile id="427"><animation><frame tileid="427" duration="1300"/><frame tileid="1090" duration="500"/></animation></tile>
 <tile id="452"><animation><frame tileid="452" duration="2500"/><frame tileid="1091" duration="500"/></animation></tile>
 <tile id="478"><animation><frame tileid="478" duration="1700"/><frame tileid="1092" duration="500"/></animation></tile>
 <tile id="392"><animation><frame tileid="392" duration="900"/><frame tileid="1093" duration="500"/></animation></tile>
 <tile id="498"><animation><frame tileid="498" duration="2100"/><frame tileid="1094" duration="500"/></animation></tile>
 <tile id="457"><animation><frame tileid="457" duration="1300"/><frame tileid="1095" duration="500"/></animation></tile>
 <tile id="509"><animation><frame tileid="509" duration="2500"/><frame tileid="1096" duration="500"/></animation></tile>
 <tile id="415"><animation><frame tileid="415" duration="1700"/><frame tileid="1097" duration="500"/></animation></tile>
 <tile id="17"><animation><frame tileid="17" duration="900"/><frame tileid="1108" duration="500"/></animation></tile>
 <tile id="102"><animation><frame tileid="102" duration="2100"/><frame tileid="1109" duration="500"/></animation></tile>
 <tile id="43"><animation><frame tileid="43" duration="1300"/><frame tileid="1110" duration="500"/></animation></tile>
 <tile id="68"><animation><frame tileid="68" duration="2500"/><frame tileid="1111" duration="500"/></animation></tile>
 <tile id="92"><animation><frame tileid="92" duration="1700"/><frame tileid="1112" duration="500"/></animation></tile>
 <tile id="7"><animation><frame tileid="7" duration="900"/><frame tileid="1113" duration="500"/></animation></tile>
 <tile id="114"><animation><frame tileid="114" duration="2100"/><frame tileid="1114" duration="500"/></animation></tile>
 <tile id="72"><animation><frame tileid="72" duration="1300"/><frame tileid="1115" duration="500"/></animation></tile>
 <tile id="125"><animation><frame tileid="125" duration="2500"/><frame tileid="1116" duration="500"/></animation></tile>
 <tile id="31"><animation><frame tileid="31" duration="1700"/><frame tileid="1117" duration="500"/></animation></tile>
 <tile id="37"><animation><frame tileid="37" duration="900"/><frame tileid="1118" duration="500"/></animation></tile>
 <tile id="107"><animation><frame tileid="107" duration="2100"/><frame tileid="1119" duration="500"/></animation></tile>
</tileset>
